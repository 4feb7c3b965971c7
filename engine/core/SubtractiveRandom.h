#pragma once

#include <cstdint>

namespace Engine {

// Client and server draw the same numbers from the same seed: the choices of generated battles, the rewards of
// missions.
class SubtractiveRandom {
 public:
  explicit SubtractiveRandom(int32_t seed);
  int32_t Next();                                    // 0 to 2147483646
  int32_t Next(int32_t maxValue);                    // 0 to maxValue - 1; OutOfRangeError below 0
  int32_t Next(int32_t minValue, int32_t maxValue);  // minValue to maxValue - 1; OutOfRangeError when they are swapped
  double NextDouble();                               // [0, 1)

 private:
  double NextOfLargeRange();

  int32_t _seeds[56] = {};  // the first one is never used
  // Two places that go round in the seeds. The next number is the seed at the first one less that at the other, and is
  // kept at the first one.
  int32_t _next = 0, _other = 21;
};

}  // namespace Engine
