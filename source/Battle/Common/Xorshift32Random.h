#pragma once

#include <cstdint>

#include "source/Battle/Common/CustomFloat.h"

namespace Quib::Battle {

// The only random number generator of a battle. Client and server get the same numbers from the same seed, so neither
// the algorithm (all three shifts use the old state) nor the number of steps for each call may ever change.
class Xorshift32Random {
 public:
  explicit Xorshift32Random(int32_t seed) : _y(seed == 0 ? uint32_t(_nonZeroSeed) : uint32_t(seed)) {}

  int32_t Next() {
    uint32_t value = 0;
    do { value = Step() & _signRemover; } while (value == _signRemover);
    return int32_t(value);
  }
  int32_t Next(int32_t maxValue) { return Next(0, maxValue < 0 ? ReplaceNegative(maxValue) : maxValue); }
  // Returns a number from minValue to below maxValue. In rare cases it is maxValue itself, and callers depend on that,
  // too.
  int32_t Next(int32_t minValue, int32_t maxValue) {
    if (minValue >= maxValue) maxValue = ReplaceEmptyRange(minValue, maxValue);
    uint32_t y = Step();
    uint32_t range = uint32_t(maxValue) - uint32_t(minValue);
    if (range >= _signRemover) return int32_t(uint32_t(minValue) + (y >> 1));
    return int32_t(uint32_t(minValue) + (y & _signRemover) / (_signRemover / range));
  }
  // A random index for a list of `count` elements. Draws like Next(0, count), but returns the last index in the rare
  // case of `count` itself.
  int32_t NextIndex(int32_t count) {
    int32_t index = Next(0, count);
    return index < count || count <= 0 ? index : count - 1;
  }
  // In steps of 0.0001, from 0 to 1.0001.
  CustomFloat NextDouble() {
    Step();
    return CustomFloat((Step() & _signRemover) / (_signRemover / 10001), -4);
  }

 private:
  static constexpr int32_t _nonZeroSeed = 246354242;
  static constexpr uint32_t _signRemover = 0x7FFFFFFF;

  uint32_t Step() { return _y = _y ^ (_y << 13) ^ (_y >> 17) ^ (_y << 5); }
  static int32_t ReplaceNegative(int32_t maxValue);
  static int32_t ReplaceEmptyRange(int32_t minValue, int32_t maxValue);

  uint32_t _y;
};

}  // namespace Quib::Battle
