#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Quib {

struct MathUtils {
  // Where `value` lies between a and b, beyond 0 and 1 too. Infinite or no number when they are the same.
  static constexpr float InverseLerpUnclamped(float a, float b, float value) { return (value - a) / (b - a); }
  // A price as its currency counts it: 19.99 is 1999, though in binary it is a little less.
  static int32_t ToHundredths(double price) {
    return int32_t(std::clamp(std::trunc(price * 100 + 1e-6), double(INT32_MIN), double(INT32_MAX)));
  }
};

}  // namespace Quib
