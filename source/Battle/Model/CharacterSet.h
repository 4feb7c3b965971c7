#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>

namespace Quib::Battle {

// Some of a battle's fighters, told apart by their index, and always in their order.
class CharacterSet {
 public:
  static constexpr size_t MostCharacters = 64;

  constexpr bool Contains(int32_t index) const { return (_bits >> index & 1) != 0; }
  constexpr void Add(int32_t index) { _bits |= uint64_t(1) << index; }
  constexpr void Remove(int32_t index) { _bits &= ~(uint64_t(1) << index); }
  constexpr size_t size() const { return size_t(std::popcount(_bits)); }
  constexpr bool empty() const { return _bits == 0; }
  constexpr CharacterSet& operator&=(CharacterSet other) {
    _bits &= other._bits;
    return *this;
  }

  // Asks from the last one to the first: the question may draw.
  template <class Question>
  void KeepIf(Question question) {
    for (uint64_t left = _bits; left != 0;) {
      const int32_t last = int32_t(MostCharacters) - 1 - std::countl_zero(left);
      left &= ~(uint64_t(1) << last);
      if (!question(last)) Remove(last);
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
