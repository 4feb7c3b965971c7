#include "framework/Collections/Unused/Heap.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

using namespace Morvent;

namespace {
template <class Queue>
auto Emptied(Queue heap) {
  std::vector<std::remove_cvref_t<decltype(heap.GetMin())>> all;
  while (heap.Count() > 0) all.push_back(heap.ExtractDominating());
  return all;
}
}  // namespace

TEST(Heap, ElementsAreReturnedInOrder) {
  std::mt19937 random(1);
  for (size_t count = 0; count < 40; ++count) {
    std::vector<int> values(count);
    for (int& value : values) value = int(random() % 20);
    MinHeap<int> oneByOne;
    for (int value : values) oneByOne.Add(value);
    auto sorted = values;
    std::sort(sorted.begin(), sorted.end());
    EXPECT_EQ(Emptied(MinHeap<int>(values)), sorted);
    EXPECT_EQ(Emptied(oneByOne), sorted);
    std::reverse(sorted.begin(), sorted.end());
    EXPECT_EQ(Emptied(MaxHeap<int>(values)), sorted);
  }
}

// The order of equal elements is fixed, since a battle that uses a heap must have the same result on every device.
TEST(Heap, AHeapOrdersEqualElementsPredictably) {
  using Item = std::pair<int, char>;
  auto byNumber = [](const Item& x, const Item& y) { return x.first - y.first; };
  MinHeap<Item, decltype(byNumber)> heap(byNumber);
  for (char name : {'a', 'b', 'c', 'd'}) heap.Add({1, name});
  std::string order;
  for (const Item& item : heap) order += item.second;
  EXPECT_EQ(order, "abcd");
  order.clear();
  for (const Item& item : Emptied(heap)) order += item.second;
  EXPECT_EQ(order, "adcb");
}

TEST(Heap, AHeapDoublesItsCapacityAndThrowsIfItIsEmpty) {
  MinHeap<int> heap;
  std::vector<int32_t> capacities{heap.Capacity()};
  for (int i = 0; i < 8; ++i) {
    heap.Add(i);
    if (heap.Capacity() != capacities.back()) capacities.push_back(heap.Capacity());
  }
  EXPECT_EQ(capacities, (std::vector<int32_t>{0, 1, 3, 7, 15}));
  while (heap.Count() > 0) heap.ExtractDominating();
  EXPECT_THROW(heap.GetMin(), Engine::InvalidOperationError);
  EXPECT_THROW(heap.ExtractDominating(), Engine::InvalidOperationError);
  EXPECT_EQ(heap.Capacity(), 15);
}
