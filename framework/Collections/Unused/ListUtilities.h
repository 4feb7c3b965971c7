/*
 * Passes lists to a sorting algorithm that the caller chooses, and sizes or fills lists in place.
 * The sorting shortcuts hold no state: the algorithm object does the work and decides how equal
 * elements are ordered. Sizing and filling change the caller's own list.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Error.h"
#include "framework/Collections/Unused/SortingAlgorithms.h"

namespace Morvent {

// Shortcuts for lists: ListUtilities::Sort(names, SortingAlgorithms::MergeSort).
struct ListUtilities {
  template <class List, ISortingAlgorithm Algorithm>
  static void Sort(List& list, const Algorithm& sortingAlgorithm) {
    sortingAlgorithm.Sort(list);
  }
  template <class List, ISortingAlgorithm Algorithm>
  static void SortDescending(List& list, const Algorithm& sortingAlgorithm) {
    sortingAlgorithm.SortDescending(list);
  }
  template <class List, class Comparison, ISortingAlgorithm Algorithm>
  static void Sort(List& list, const Comparison& comparison, const Algorithm& sortingAlgorithm) {
    sortingAlgorithm.Sort(list, comparison);
  }
  template <class List, class Comparison, ISortingAlgorithm Algorithm>
  static void SortDescending(List& list, const Comparison& comparison, const Algorithm& sortingAlgorithm) {
    sortingAlgorithm.SortDescending(list, comparison);
  }
  template <class List, class Comparison>
  static void MergeSort(List& list, const Comparison& comparison) {  // stable
    // Qualified, because inside this struct the plain name means this method.
    Sort(list, comparison, Morvent::MergeSort());
  }

  // `value` is copied, since it may be an element of the list.
  template <class T>
  static void Resize(std::vector<T>& list, int32_t size, T value = T()) {
    // Checked before the cast, which would turn -1 into the largest size_t.
    if (size < 0) throw Engine::OutOfRangeError("A list can't have " + std::to_string(size) + " elements.", "size");
    list.reserve(size_t(size));  // no more than needed
    list.resize(size_t(size), value);
  }
  // Adds elements, not just memory: a list of 3 with size 5 gets two copies of value. T comes from
  // the list alone, so value may have a convertible type.
  template <class T>
  static void EnsureCapacity(std::vector<T>& list, int32_t size, const std::type_identity_t<T>& value = T()) {
    if (std::ssize(list) < size) list.resize(size_t(size), value);  // never shrinks the list
  }
};

// Fills lists that are reused.
struct LinqUtils {
  // The source must not be the destination, since push_back can move the elements that the loop is
  // reading.
  template <class Source, class List>
  static List& AddToList(const Source& source, List& destination) {
    for (const auto& element : source) destination.push_back(element);
    return destination;
  }
  template <class Source, class List>
  static List& ToList(const Source& source, List& destination) {
    // A vector keeps its memory here, ready for the new elements.
    destination.clear();
    return AddToList(source, destination);
  }
};

}  // namespace Morvent
