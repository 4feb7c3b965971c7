#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "source/Common/Components/Unused/ShuffleBag.h"
#include "source/Common/Util/CollectionExtensions.h"
#include "source/Common/Util/ObjectPool.h"
#include "source/Common/Util/Unused/ArraySection.h"
#include "source/Common/Util/Unused/EnumerableExtensionMethods.h"
#include "source/Common/Util/Unused/MultiKeyDictionary.h"
#include "source/Common/Util/Unused/SnapshotCreator.h"

using namespace Quib;
using Texts = std::vector<std::string>;

TEST(CollectionExtensionsTest, MissingAndEmptyListsCountAsEmpty) {
  Texts one{"a"};
  EXPECT_TRUE(CollectionExtensions::IsNullOrEmpty(Texts()));
  EXPECT_TRUE(CollectionExtensions::IsNullOrEmpty(std::shared_ptr<Texts>()));
  EXPECT_TRUE(CollectionExtensions::IsNullOrEmpty(std::make_shared<Texts>()));
  EXPECT_FALSE(CollectionExtensions::IsNullOrEmpty(&one));
}

TEST(CollectionExtensionsTest, OnlyExistingIndicesAreRead) {
  Texts list{"a", "b"};
  std::string item = "old";
  EXPECT_TRUE(CollectionExtensions::TryGetValueFromList(list, 1, item));
  EXPECT_EQ(item, "b");
  for (int32_t place : {-1, 2}) {
    item = "old";
    EXPECT_FALSE(CollectionExtensions::TryGetValueFromList(list, place, item));
    EXPECT_EQ(item, "");
  }
  EXPECT_EQ(CollectionExtensions::Last(list), "b");
  list.clear();
  EXPECT_THROW(CollectionExtensions::Last(list), Engine::OutOfRangeError);
}

TEST(CollectionExtensionsTest, OnlyNewElementsAreAdded) {
  Texts list;
  CollectionExtensions::AddRangeIfNew(list, Texts{"a", "b", "a"});
  CollectionExtensions::AddIfNew(list, "b");
  EXPECT_EQ(list, (Texts{"a", "b"}));
  CollectionExtensions::InsertOrMoveToFront(list, "b");
  CollectionExtensions::InsertOrMoveToFront(list, "z");
  EXPECT_EQ(list, (Texts{"z", "b", "a"}));
}

TEST(CollectionExtensionsTest, AnEmptyReferenceIsFoundNowhere) {
  auto one = std::make_shared<int>(1), two = std::make_shared<int>(2);
  std::vector<std::shared_ptr<int>> items{nullptr, one, nullptr, two, one};
  EXPECT_EQ(CollectionExtensions::GetIndexOf(items, one), 1);
  EXPECT_EQ(CollectionExtensions::GetIndexOf(items, two), 3);
  EXPECT_FALSE(CollectionExtensions::Contains(items, std::shared_ptr<int>()));
  EXPECT_TRUE(CollectionExtensions::Contains(Texts{"", "a"}, ""));
}

TEST(CollectionExtensionsTest, ListsAndDictionariesAreMapped) {
  std::vector<int> numbers{1, 2, 3, 4};
  EXPECT_EQ(CollectionExtensions::Map(numbers, [](int n) { return std::to_string(n); }), (Texts{"1", "2", "3", "4"}));
  auto even = [](int n) { return std::pair(n % 2 == 0, n * 10); };
  EXPECT_EQ(CollectionExtensions::TryMap(numbers, even), (std::vector<int>{20, 40}));

  Engine::OrderedMap<int, std::string> names{{1, "one"}, {11, "eleven"}, {2, "two"}};
  auto mapped = CollectionExtensions::Map(
      names, [](int n) { return n % 10; }, [](const std::string& name) { return name.size(); });
  EXPECT_EQ(mapped, (std::unordered_map<int, size_t>{{1, 6}, {2, 3}}));

  std::unordered_map<int, size_t>* absent = nullptr;
  CollectionExtensions::MergeWith(mapped, absent);
  CollectionExtensions::MergeWith(mapped, std::unordered_map<int, size_t>{{2, 0}, {5, 5}});
  EXPECT_EQ(mapped, (std::unordered_map<int, size_t>{{1, 6}, {2, 0}, {5, 5}}));
}

TEST(CollectionExtensionsTest, ListsAreShuffledFromTheBack) {
  Engine::Random::Script({0, 0.5, 0.99});
  Texts cards{"a", "b", "c", "d"};
  CollectionExtensions::Shuffle(cards);
  EXPECT_EQ(cards, (Texts{"d", "c", "b", "a"}));
  EXPECT_EQ(Engine::Random::Scripted(), 0u);
}

TEST(EnumerableExtensionMethodsTest, EachKeyCountsOnceInEachPass) {
  Texts source{"a1", "b1", "a2", "c1", "b2"};
  auto firsts = EnumerableExtensionMethods::DistinctBy(source, [](const std::string& text) { return text[0]; });
  source.push_back("d1");  // nothing has been read yet
  for (int pass = 0; pass < 2; ++pass) {
    Texts seen;
    for (const std::string& outer : firsts) {
      seen.push_back(outer);
      size_t inner = 0;
      for ([[maybe_unused]] const std::string& text : firsts) ++inner;
      EXPECT_EQ(inner, 4u);
    }
    EXPECT_EQ(seen, (Texts{"a1", "b1", "c1", "d1"}));
  }
  for (int n : EnumerableExtensionMethods::DistinctBy(std::vector<int>(), std::identity())) FAIL() << n;
}

TEST(EnumerableExtensionMethodsTest, ListsAreComparedElementByElement) {
  std::vector<int> a{3, 1, 2}, b{2, 3, 1}, none;
  auto equal = [](int x, int y) { return x == y; };
  auto never = [](int, int) { return false; };
  EXPECT_TRUE(EnumerableExtensionMethods::IsSameList(a, a, never));
  EXPECT_FALSE(EnumerableExtensionMethods::IsSameList(a, b, equal));
  EXPECT_FALSE(EnumerableExtensionMethods::IsSameList(a, none, equal, std::identity()));
  EXPECT_EQ(a, (std::vector<int>{3, 1, 2}));
  EXPECT_TRUE(EnumerableExtensionMethods::IsSameList(a, b, equal, std::identity()));
  EXPECT_EQ(b, (std::vector<int>{1, 2, 3}));
}

TEST(ArraySectionTest, ASectionShowsPartOfAList) {
  std::vector<uint8_t> buffer{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, target(6);
  ArraySection<uint8_t> section(buffer, 3, 4);
  EXPECT_EQ(std::vector<uint8_t>(section.begin(), section.end()), (std::vector<uint8_t>{3, 4, 5, 6}));
  EXPECT_TRUE(section.Contains(6));
  EXPECT_FALSE(section.Contains(7));
  buffer[3] = 30;
  EXPECT_EQ(section[0], 30);
  section.CopyTo(target, 2);
  EXPECT_EQ(target, (std::vector<uint8_t>{0, 0, 30, 4, 5, 6}));
  EXPECT_THROW(section.CopyTo(target, 3), Engine::ArgumentError);
  EXPECT_THROW(ArraySection<uint8_t>(buffer, 8, 4).begin(), Engine::OutOfRangeError);
  EXPECT_FALSE(ArraySection<uint8_t>(buffer, 10, 0).Contains(0));
}

TEST(MultiKeyDictionaryTest, OnlyWritingCreatesEntries) {
  MultiKeyDictionary<std::string, std::string, int> entries;
  EXPECT_FALSE(entries.ContainsKey("log", "a"));
  EXPECT_EQ(entries.size(), 0u);
  entries["log"]["a"] = 1;
  EXPECT_TRUE(entries.ContainsKey("log", "a"));
  EXPECT_FALSE(entries.ContainsKey("log", "b"));
}

TEST(ShuffleBagTest, EachElementIsDrawnOnceUntilTheBagIsRefilled) {
  ShuffleBag<std::string> bag(Texts{"a", "b", "c"});
  Engine::Random::Script({0, 0});
  EXPECT_EQ(bag.Next(nullptr, false), "a");
  EXPECT_EQ(bag.Next(nullptr, false), "c");
  EXPECT_EQ(bag.Next(nullptr, false), "");
  auto any = [](const std::string&) { return true; };
  EXPECT_EQ(bag.Next(any, false), "b");  // the last item is returned, but never removed
  EXPECT_EQ(bag.Next(any, false), "b");
  EXPECT_EQ(bag.Next(nullptr, true), "");
  Engine::Random::Script({0.99});
  EXPECT_EQ(bag.Next(nullptr, false), "a");
  EXPECT_EQ(Engine::Random::Scripted(), 0u);
}

TEST(ShuffleBagTest, ElementsCanBeDrawnByConditionAndWeight) {
  ShuffleBag<std::string> bag(Texts{"a", "b"}, 3);
  bag.Add("c", 2);
  EXPECT_EQ(Texts(bag.begin(), bag.end()), (Texts{"a", "b", "a", "b", "a", "b", "c", "c"}));
  EXPECT_EQ(bag.Next([](const std::string& item) { return item == "d"; }, false), "");
  auto isC = [](const std::string& item) { return item == "c"; };
  EXPECT_EQ(bag.Next(isC, false), "c");
  EXPECT_EQ(bag.Next(isC, false), "c");
  EXPECT_EQ(bag.Next(isC, false), "");

  bag.ResetCursor();
  bag.RemoveAt(0);
  EXPECT_THROW(bag.Next(nullptr, false), Engine::OutOfRangeError);
  EXPECT_FALSE(bag.Remove("d"));
  EXPECT_NE(bag.Next(nullptr, false), "");
  bag.Clear();
  EXPECT_THROW(bag.RemoveAt(0), Engine::OutOfRangeError);
  EXPECT_EQ(bag.Next(nullptr, true), "");
}

TEST(ObjectPoolTest, TheLastReturnedObjectIsReusedFirst) {
  int made = 0;
  std::string steps;
  auto make = [&made] { return std::make_shared<int>(++made); };
  using Item = std::shared_ptr<int>;
  ObjectPool<Item> pool(
      make, [&steps](const Item& item) { steps += "+" + std::to_string(*item); },
      [&steps](const Item& item) { steps += "-" + std::to_string(*item); }, 2);
  EXPECT_EQ(made, 2);
  Item a = pool.FetchInstance([] { return std::make_shared<int>(-1); });
  Item b = pool.FetchInstance();
  EXPECT_EQ(made, 2);
  EXPECT_EQ(*pool.FetchInstance([] { return std::make_shared<int>(-1); }), -1);
  EXPECT_EQ(*pool.FetchInstance(), 3);

  pool.RecycleInstance(a);
  pool.RecycleInstance(b);
  pool.RecycleInstance(a);  // the second time is ignored, or two callers would get the same instance
  EXPECT_EQ(pool.FetchInstance(), b);
  EXPECT_EQ(pool.FetchInstance(), a);
  EXPECT_EQ(*pool.FetchInstance(), 4);
  EXPECT_EQ(steps, "+2+1+-1+3-2-1+1+2+4");
}

TEST(SnapshotCreatorTest, ASnapshotKeepsTheOldState) {
  auto team = std::make_shared<Texts>(Texts{"a"});
  SnapshotCreator<Texts> creator(team);
  auto before = creator.TakeSnapshot();
  team->push_back("b");
  creator.TakeSnapshot();
  EXPECT_EQ(*before, Texts{"a"});
  EXPECT_EQ(*creator.Snapshots().at(1), (Texts{"a", "b"}));
  EXPECT_THROW(SnapshotCreator<Texts>(nullptr).TakeSnapshot(), Engine::MissingError);
}
