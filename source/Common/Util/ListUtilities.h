#pragma once

#include <cstdint>
#include <vector>

#include "framework/Collections/SortingAlgorithms.h"

namespace Quib {

// The game's own, beside those of the framework.
struct ListUtilities {
  template <class T>
  static void EnsureCapacity(std::vector<T>& list, int32_t size, const std::type_identity_t<T>& defaultValue = T()) {
    if (std::ssize(list) < size) list.resize(size_t(size), defaultValue);
  }
  // Stable. The comparer gives a number below, at or above 0.
  template <class List, class Comparer>
  static void MergeSort(List& list, const Comparer& comparer) {
    Morvent::MergeSort().Sort(list, comparer);
  }
};

}  // namespace Quib
