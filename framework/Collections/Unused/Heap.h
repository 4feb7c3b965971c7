#pragma once

#include <compare>
#include <cstdint>
#include <ranges>
#include <utility>
#include <vector>

#include "engine/core/Error.h"

namespace Morvent {

// A priority queue. `Comparer` is a three-way comparison. It isn't based on the standard library, whose implementations
// order equal elements differently: the results must be the same on every device.
template <class T, bool IsSmallestFirst, class Comparer>
class Heap {
 public:
  explicit Heap(Comparer comparer = {}) : _comparer(std::move(comparer)) {}
  template <std::ranges::input_range Collection>
  explicit Heap(const Collection& collection, Comparer comparer = {}) : _comparer(std::move(comparer)) {
    for (const T& item : collection) Append(item);
    for (size_t i = _heap.size() / 2; i-- > 0;) SiftDown(i);
  }

  void Add(T item) {
    Append(std::move(item));
    SiftUp(_heap.size() - 1);
  }
  const T& GetMin() const {  // the first in order: of a MaxHeap the largest
    CheckNotEmpty();
    return _heap.front();
  }
  T ExtractDominating() {
    CheckNotEmpty();
    std::swap(_heap.front(), _heap.back());
    T item = std::move(_heap.back());
    _heap.pop_back();
    SiftDown(0);
    return item;
  }
  int32_t Count() const { return int32_t(_heap.size()); }
  int32_t Capacity() const { return int32_t(_heap.capacity()); }

  // In storage order, level by level: only the first element is in order.
  auto begin() const { return _heap.begin(); }
  auto end() const { return _heap.end(); }

 private:
  // True if x may be above y in the heap.
  bool Dominates(const T& x, const T& y) const {
    auto order = _comparer(x, y);
    return IsSmallestFirst ? order <= 0 : order >= 0;
  }
  void SiftUp(size_t i) {
    for (size_t parent; i > 0 && !Dominates(_heap[parent = (i - 1) / 2], _heap[i]); i = parent) {
      std::swap(_heap[i], _heap[parent]);
    }
  }
  void SiftDown(size_t i) {
    for (size_t top = i;; i = top) {
      for (size_t child : {2 * i + 1, 2 * i + 2}) {
        if (child < _heap.size() && !Dominates(_heap[top], _heap[child])) top = child;
      }
      if (top == i) return;
      std::swap(_heap[i], _heap[top]);
    }
  }
  void Append(T item) {
    if (_heap.size() == _heap.capacity()) _heap.reserve(2 * _heap.capacity() + 1);
    _heap.push_back(std::move(item));
  }
  void CheckNotEmpty() const {
    if (_heap.empty()) throw Engine::InvalidOperationError("Heap is empty");
  }

  std::vector<T> _heap;  // the children of i are at 2i + 1 and 2i + 2
  Comparer _comparer;
};

template <class T, class Comparer = std::compare_three_way>
using MinHeap = Heap<T, true, Comparer>;
template <class T, class Comparer = std::compare_three_way>
using MaxHeap = Heap<T, false, Comparer>;

}  // namespace Morvent
