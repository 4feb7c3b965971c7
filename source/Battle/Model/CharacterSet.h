#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>

namespace Quib::Battle {

// A set of a battle's fighters, which are identified by their index.
class CharacterSet {
 public:
  static constexpr int32_t MaxCharacters = 64;

  constexpr CharacterSet() = default;
  constexpr explicit CharacterSet(int32_t index) { Add(index); }

  constexpr bool Contains(int32_t index) const { return (_bits >> index & 1) != 0; }
  constexpr void Add(int32_t index) { _bits |= uint64_t(1) << index; }
  constexpr void Remove(int32_t index) { _bits &= ~(uint64_t(1) << index); }
  constexpr size_t size() const { return size_t(std::popcount(_bits)); }
  constexpr bool empty() const { return _bits == 0; }
  constexpr CharacterSet& operator&=(CharacterSet other) {
    _bits &= other._bits;
    return *this;
  }
  friend constexpr CharacterSet operator-(CharacterSet all, CharacterSet others) {
    all._bits &= ~others._bits;
    return all;
  }

  template <class Predicate>
  void KeepIf(Predicate predicate) {  // from the last fighter to the first; some predicates draw random numbers
    for (uint64_t left = _bits; left != 0;) {
      const int32_t index = 63 - std::countl_zero(left);
      left ^= uint64_t(1) << index;
      if (!predicate(index)) Remove(index);
    }
  }
  template <class Action>
  void ForEach(Action action) const {
    for (uint64_t left = _bits; left != 0; left &= left - 1) action(int32_t(std::countr_zero(left)));
  }

 private:
  uint64_t _bits = 0;
};

}  // namespace Quib::Battle
