#pragma once

#include <cstdint>

namespace Engine {

// A generator that gives client and server the same numbers for the same seed: for the choices of generated battles and
// the rewards of missions.
class SubtractiveRandom {
 public:
  explicit SubtractiveRandom(int32_t seed);
  int32_t Next();                                    // 0 to 2147483646
  int32_t Next(int32_t maxValue);                    // 0 to maxValue - 1; OutOfRangeError below 0
  int32_t Next(int32_t minValue, int32_t maxValue);  // minValue to maxValue - 1; OutOfRangeError if minValue is greater
  double NextDouble();                               // [0, 1)

 private:
  double NextOfLargeRange();

  int32_t _seeds[56] = {};  // index 0 is never used
  // Two indices that move cyclically through the seeds. The next number is the seed at the first minus the seed at the
  // second; it replaces the seed at the first.
  int32_t _next = 0, _other = 21;
};

}  // namespace Engine
