#pragma once

namespace Quib {

struct MathUtils {
  // Where `value` lies between a and b, beyond 0 and 1 too. Infinite or no number when they are the same.
  static constexpr float InverseLerpUnclamped(float a, float b, float value) { return (value - a) / (b - a); }
};

}  // namespace Quib
