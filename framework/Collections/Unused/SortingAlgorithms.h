#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <functional>
#include <iterator>
#include <ranges>

#include "engine/core/Any.h"
#include "framework/Pools/PooledList.h"

namespace Morvent {

// `Comparison` is a three-way comparison: its result, a number or an ordering, is compared with 0.
template <class Algorithm>
concept ISortingAlgorithm = requires(const Algorithm& algorithm, std::vector<int32_t>& list) {
  algorithm.Sort(list);
  algorithm.SortDescending(list);
  algorithm.Sort(list, std::compare_three_way());
  algorithm.SortDescending(list, std::compare_three_way());
};

template <class Comparison>
struct ReverseComparisonWrapper {
  Comparison _comparison;

  auto operator()(const auto& x, const auto& y) const {
    auto order = _comparison(x, y);
    if constexpr (std::integral<decltype(order)>) {
      return int32_t(0u - uint32_t(order));  // the smallest number can't be negated and stays unchanged
    } else {
      return 0 <=> order;
    }
  }
};

// Shared by the algorithms, which implement SortImpl(list, comparison). Sorting in descending order reverses the
// comparison, not the result, so that a stable algorithm keeps the order of equal elements.
template <class Algorithm>
struct BaseSortingAlgorithm {
  template <class List, class Comparison = std::compare_three_way>
  void Sort(List& list, const Comparison& comparison = {}) const {
    Algorithm::SortImpl(list, comparison);
  }
  template <class List, class Comparison = std::compare_three_way>
  void SortDescending(List& list, const Comparison& comparison = {}) const {
    Algorithm::SortImpl(list, ReverseComparisonWrapper<Comparison>{comparison});
  }
};

// Stable; takes the copy of the list that it needs from the pool.
struct MergeSort : BaseSortingAlgorithm<MergeSort> {
  template <class List, class Comparison>
  static void SortImpl(List& list, const Comparison& comparison) {
    auto copy = PooledList<std::ranges::range_value_t<List>>::Get(list);
    TopDownSplitMerge(copy.begin(), std::begin(list), std::ssize(copy), comparison);
  }

 private:
  // Sorts into `target`. Both lists contain the same elements: the halves are sorted in the source, then merged.
  template <class Source, class Target, class Comparison>
  static void TopDownSplitMerge(Source source, Target target, std::ptrdiff_t count, const Comparison& comparison) {
    if (count < 2) return;
    std::ptrdiff_t half = count / 2;
    TopDownSplitMerge(target, source, half, comparison);
    TopDownSplitMerge(target + half, source + half, count - half, comparison);
    std::merge(source, source + half, source + half, source + count, target,
               [&](const auto& right, const auto& left) { return comparison(left, right) > 0; });
  }
};

// Stable and without a copy; for short or nearly sorted lists.
struct BubbleSort : BaseSortingAlgorithm<BubbleSort> {
  template <class List, class Comparison>
  static void SortImpl(List& list, const Comparison& comparison) {
    auto first = std::begin(list);
    for (std::ptrdiff_t last, count = std::ssize(list); count > 1; count = last) {
      last = 0;  // everything after the last swap is sorted
      for (std::ptrdiff_t i = 1; i < count; ++i) {
        if (comparison(first[i - 1], first[i]) > 0) {
          std::iter_swap(first + (i - 1), first + i);
          last = i;
        }
      }
    }
  }
};

// Fast but not stable. Uses a heap, since std::sort may access memory outside the list if a comparison is inconsistent.
struct DefaultPlatformSort : BaseSortingAlgorithm<DefaultPlatformSort> {
  template <class List, class Comparison>
  static void SortImpl(List& list, const Comparison& comparison) {
    if constexpr (std::ranges::random_access_range<List>) {
      auto isLess = [&](const auto& x, const auto& y) { return comparison(x, y) < 0; };
      std::make_heap(std::begin(list), std::end(list), isLess);
      std::sort_heap(std::begin(list), std::end(list), isLess);
    } else {
      auto copy = PooledList<std::ranges::range_value_t<List>>::Get(list);
      SortImpl(copy, comparison);
      std::copy(copy.begin(), copy.end(), std::begin(list));
    }
  }

  // Compares untyped values that all contain a T or nothing; empty ones come first.
  template <class T>
  struct ComparerWrapper {
    std::function<int32_t(const T&, const T&)> _comparison;

    int32_t operator()(const Engine::Any& x, const Engine::Any& y) const {
      if (x.IsNone() || y.IsNone()) return int32_t(y.IsNone()) - int32_t(x.IsNone());
      return _comparison(x.Get<T>(), y.Get<T>());
    }
  };
};

struct SortingAlgorithms {
  static constexpr Morvent::MergeSort MergeSort{};
  static constexpr Morvent::DefaultPlatformSort DefaultPlatformSort{};
  static constexpr Morvent::BubbleSort BubbleSort{};
};

}  // namespace Morvent
