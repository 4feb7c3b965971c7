#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

// A part of a list without a copy. It changes with the list, which must outlive it.
template <class T>
class ArraySection {
 public:
  ArraySection(const std::vector<T>& array, int32_t offset, int32_t count)
      : _array(&array), _offset(offset), _count(count) {}

  int32_t Count() const { return _count; }
  const T& operator[](int32_t index) const { return _array->at(size_t(int64_t(_offset) + index)); }
  bool Contains(const T& item) const { return std::ranges::find(Elements(), item) != Elements().end(); }
  void CopyTo(std::vector<T>& array, int32_t arrayIndex) const {
    if (arrayIndex < 0 || int64_t(arrayIndex) + _count > std::ssize(array)) {
      throw Engine::ArgumentError("The target is too short for the section.", "array");
    }
    std::ranges::copy(Elements(), array.begin() + arrayIndex);
  }
  auto begin() const { return Elements().begin(); }
  auto end() const { return Elements().end(); }

 private:
  std::span<const T> Elements() const {
    if (_offset < 0 || _count < 0 || int64_t(_offset) + _count > std::ssize(*_array)) {
      throw Engine::OutOfRangeError("The section is outside its list.", "index");
    }
    return std::span(*_array).subspan(size_t(_offset), size_t(_count));
  }

  const std::vector<T>* _array;
  int32_t _offset, _count;
};

}  // namespace Quib
