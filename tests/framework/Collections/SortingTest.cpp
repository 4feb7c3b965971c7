#include <gtest/gtest.h>

#include <list>
#include <random>

#include "framework/Collections/Unused/Deque.h"
#include "framework/Collections/Unused/ListUtilities.h"

using namespace Morvent;

namespace {
struct Card {
  int32_t Level;
  int32_t Place;
  bool operator==(const Card&) const = default;
};
auto _byLevel = [](const Card& x, const Card& y) { return x.Level - y.Level; };

template <class Algorithm>
struct Sorting : testing::Test {
  Algorithm Sorter;
};
using Algorithms = testing::Types<MergeSort, BubbleSort, DefaultPlatformSort>;
TYPED_TEST_SUITE(Sorting, Algorithms);
}  // namespace

TYPED_TEST(Sorting, OrdersListsOfEveryLengthAndKind) {
  std::mt19937 random(3);
  for (int32_t count = 0; count < 40; ++count) {
    std::vector<Card> cards;
    for (int32_t i = 0; i < count; ++i) cards.push_back({int32_t(random() % 8), i});
    auto expected = cards;
    std::ranges::sort(expected, {}, [](const Card& card) { return std::pair(card.Level, card.Place); });
    auto falling = cards;
    std::ranges::sort(falling, {}, [](const Card& card) { return std::pair(-card.Level, card.Place); });

    Deque<Card> deque(cards);
    auto descending = cards;
    ListUtilities::Sort(cards, _byLevel, this->Sorter);
    ListUtilities::Sort(deque, _byLevel, this->Sorter);
    ListUtilities::SortDescending(descending, _byLevel, this->Sorter);
    if constexpr (std::same_as<TypeParam, DefaultPlatformSort>) {  // not stable: only the levels are certain
      for (auto* list : {&cards, &expected, &descending, &falling}) {
        for (Card& card : *list) card.Place = 0;
      }
      for (Card& card : deque) card.Place = 0;
    }
    EXPECT_EQ(cards, expected);
    EXPECT_TRUE(std::equal(deque.begin(), deque.end(), expected.begin(), expected.end()));
    EXPECT_EQ(descending, falling);
  }
}

TYPED_TEST(Sorting, KnowsTheNaturalOrder) {
  std::vector<std::string> names{"b", "c", "", "a"};
  ListUtilities::Sort(names, this->Sorter);
  EXPECT_EQ(names, (std::vector<std::string>{"", "a", "b", "c"}));
  ListUtilities::SortDescending(names, this->Sorter);
  EXPECT_EQ(names, (std::vector<std::string>{"c", "b", "a", ""}));
}

// Some of the game's comparisons are inconsistent: the order may then be wrong, but no memory outside the list may be
// used.
TYPED_TEST(Sorting, SurvivesComparisonsThatContradictThemselves) {
  std::mt19937 random(5);
  for (auto comparison : std::initializer_list<std::function<int32_t(int, int)>>{
           [](int, int) { return -1; }, [](int, int) { return 1; }, [&](int, int) { return int32_t(random() % 3) - 1; },
           [](int, int) { return INT32_MIN; }}) {
    std::vector<int> list(100);
    for (int i = 0; i < 100; ++i) list[size_t(i)] = i;
    auto all = list;
    ListUtilities::Sort(list, comparison, this->Sorter);
    ListUtilities::SortDescending(list, comparison, this->Sorter);
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, all);
  }
}

TEST(SortingAlgorithms, BubbleSortPassesOnceOverASortedList) {
  std::vector<int> list{1, 2, 2, 3};
  int comparisons = 0;
  SortingAlgorithms::BubbleSort.Sort(list, [&](int x, int y) { return ++comparisons, x - y; });
  EXPECT_EQ(comparisons, 3);
}

TEST(SortingAlgorithms, DefaultPlatformSortAcceptsLinkedAndUntypedLists) {
  std::list<int> chain{3, 1, 2};
  SortingAlgorithms::DefaultPlatformSort.Sort(chain);
  EXPECT_EQ(chain, (std::list<int>{1, 2, 3}));

  DefaultPlatformSort::ComparerWrapper<int> comparer{[](int x, int y) { return x - y; }};
  Engine::ValueList values{3, nullptr, 1, nullptr};
  SortingAlgorithms::DefaultPlatformSort.Sort(values, comparer);
  EXPECT_EQ(values, (Engine::ValueList{nullptr, nullptr, 1, 3}));
  EXPECT_THROW(comparer(1, "2"), Engine::InvalidCastError);
}

TEST(ListUtilities, AListIsResizedToExactlyTheGivenSize) {
  std::vector<int> list{1, 2, 3};
  ListUtilities::Resize(list, 5, 9);
  EXPECT_EQ(list, (std::vector<int>{1, 2, 3, 9, 9}));
  EXPECT_EQ(list.capacity(), 5);
  std::vector<std::string> texts{std::string(50, 'x')};
  ListUtilities::Resize(texts, 100, texts[0]);
  EXPECT_EQ(texts.back(), texts.front());
  ListUtilities::Resize(list, 1);
  EXPECT_EQ(list, (std::vector<int>{1}));
  EXPECT_THROW(ListUtilities::Resize(list, -1), Engine::OutOfRangeError);
  EXPECT_EQ(LinqUtils::AddToList(std::list<int>{2, 3}, list), (std::vector<int>{1, 2, 3}));
  EXPECT_EQ(LinqUtils::ToList(std::list<int>{4}, list), (std::vector<int>{4}));
}

TEST(ListUtilities, ListsArePaddedAndSortedInPlace) {
  std::vector<int> levels{1, 2, 3};
  ListUtilities::EnsureCapacity(levels, 2, -1);
  ListUtilities::EnsureCapacity(levels, 5, -1);
  EXPECT_EQ(levels, (std::vector<int>{1, 2, 3, -1, -1}));

  std::vector<std::pair<int, char>> members{{1, 'a'}, {0, 'b'}, {1, 'c'}, {0, 'd'}};
  ListUtilities::MergeSort(members, [](const auto& x, const auto& y) { return x.first - y.first; });
  EXPECT_EQ(members, (std::vector<std::pair<int, char>>{{0, 'b'}, {0, 'd'}, {1, 'a'}, {1, 'c'}}));
}
