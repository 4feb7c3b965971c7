#include "framework/Collections/Unused/Deque.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <random>

using namespace Morvent;

namespace {
template <class F>
std::string Failure(F call) {  // "parameter: message"
  try {
    call();
  } catch (const Engine::Error& error) { return error.Subject + ": " + error.what(); }
  return "none";
}
}  // namespace

// Runs every operation at every position and compares the result with a plain vector. Texts reveal elements that were
// moved from.
TEST(Deque, ADequeMatchesAListAfterRandomOperations) {
  std::mt19937 random(7);
  auto below = [&](size_t limit) { return int32_t(random() % limit); };
  for (int round = 0; round < 50; ++round) {
    Deque<std::string> deque(1 + below(4));
    std::vector<std::string> model;
    for (int step = 0; step < 200; ++step) {
      std::string value = std::to_string(step);
      int32_t at = below(model.size() + 1);
      int32_t count = below(model.size() - size_t(at) + 1);
      switch (below(9)) {
        case 0:
          deque.AddToBack(value), model.push_back(value);
          break;
        case 1:
          deque.AddToFront(value), model.insert(model.begin(), value);
          break;
        case 2:
          deque.Insert(at, value), model.insert(model.begin() + at, value);
          break;
        case 3: {
          std::vector<std::string> values(size_t(below(5)), value);
          deque.InsertRange(at, values), model.insert(model.begin() + at, values.begin(), values.end());
          break;
        }
        case 4:
          deque.RemoveRange(at, count), model.erase(model.begin() + at, model.begin() + at + count);
          break;
        case 5:
          if (model.empty()) break;
          EXPECT_EQ(deque.RemoveFromFront(), model.front());
          model.erase(model.begin());
          break;
        case 6:
          if (model.empty()) break;
          EXPECT_EQ(deque.RemoveFromBack(), model.back());
          model.pop_back();
          break;
        case 7:
          deque.SetCapacity(deque.Count() + 1 + below(4));
          break;
        case 8:
          if (model.empty() || at == int32_t(model.size())) break;
          EXPECT_EQ(deque.IndexOf(model[size_t(at)]),
                    std::find(model.begin(), model.end(), model[size_t(at)]) - model.begin());
          EXPECT_EQ(deque[at], model[size_t(at)]);
          break;
      }
      ASSERT_TRUE(std::equal(deque.begin(), deque.end(), model.begin(), model.end())) << round << " " << step;
      ASSERT_LE(deque.Count(), deque.Capacity());
    }
  }
}

TEST(Deque, ADequeHasTheExpectedCapacity) {
  EXPECT_EQ(Deque<int>().Capacity(), 8);
  EXPECT_EQ(Deque<int>(std::vector<int>()).Capacity(), 8);
  Deque<int> deque(std::vector<int>{1, 2, 3});
  EXPECT_EQ(deque.Capacity(), 3);
  deque.AddToBack(4);
  EXPECT_EQ(deque.Capacity(), 6);
  deque.InsertRange(2, std::vector<int>(10));
  EXPECT_EQ(deque.Capacity(), 14);
  deque.Clear();
  EXPECT_EQ(deque.Capacity(), 14);
  Deque<int> other = std::move(deque);
  deque.AddToFront(1);
  EXPECT_EQ(deque[0], 1);
}

TEST(Deque, InvalidOperationsThrowAndChangeNothing) {
  Deque<int> deque(std::vector<int>{1, 2, 3, 4});
  EXPECT_EQ(Failure([] { Deque<int>(0); }), "capacity: Capacity must be greater than 0.");
  EXPECT_EQ(Failure([&] { deque.SetCapacity(0); }), "value: Capacity must be greater than 0.");
  EXPECT_EQ(Failure([&] { deque.SetCapacity(3); }), ": Capacity cannot be set to a value less than Count");
  EXPECT_EQ(Failure([&] { deque.Insert(5, 0); }), "index: Invalid new index 5 for source length 4");
  EXPECT_EQ(Failure([&] { deque[4]; }), "index: Invalid existing index 4 for source length 4");
  EXPECT_EQ(Failure([&] { deque.RemoveAt(-1); }), "index: Invalid existing index -1 for source length 4");
  EXPECT_EQ(Failure([&] { deque.RemoveRange(-1, 1); }), "offset: Invalid offset -1");
  EXPECT_EQ(Failure([&] { deque.RemoveRange(1, -1); }), "count: Invalid count -1");
  EXPECT_EQ(Failure([&] { deque.RemoveRange(2, 5); }), ": Invalid offset (2) or count + (5) for source length 4");
  EXPECT_EQ(Failure([&] { deque.RemoveRange(4, 0); }), "none");
  std::vector<int> small(4);
  EXPECT_EQ(Failure([&] { deque.CopyTo(small, 1); }), ": Invalid offset (1) or count + (4) for source length 4");
  EXPECT_FALSE(deque.Remove(9));
  deque.CopyTo(small);
  EXPECT_EQ(small, (std::vector<int>{1, 2, 3, 4}));
  deque.Clear();
  EXPECT_EQ(Failure([&] { deque.RemoveFromFront(); }), ": The deque is empty.");
  EXPECT_EQ(Failure([&] { deque.RemoveFromBack(); }), ": The deque is empty.");
}

TEST(Deque, ADequeReleasesRemovedElements) {
  auto item = std::make_shared<int>(1);
  Deque<std::shared_ptr<int>> deque(std::vector<std::shared_ptr<int>>(6, item));
  deque.RemoveFromFront();
  deque.RemoveFromBack();
  deque.RemoveAt(1);
  EXPECT_EQ(item.use_count(), 1 + 3);
  deque.Clear();
  EXPECT_EQ(item.use_count(), 1);
}

TEST(Deque, ADequeAcceptsOnlyUntypedValuesOfItsElementType) {
  struct Item : Engine::Object {};
  Item item;
  EXPECT_EQ(Deque<int>::ItemOf(5), 5);
  EXPECT_EQ(Failure([] { Deque<int>::ItemOf("5"); }), "value: Item is not of the correct type.");
  EXPECT_EQ(Failure([] { Deque<int>::ItemOf(nullptr); }), "value: Item is not of the correct type.");
  EXPECT_EQ(Deque<Engine::Ref<Item>>::ItemOf(item).Get(), &item);
  EXPECT_FALSE(Deque<Engine::Ref<Item>>::ItemOf(nullptr).WasSet());
  EXPECT_EQ(Failure([] { Deque<Engine::Ref<Item>>::ItemOf(5); }), "value: Item is not of the correct type.");
}
