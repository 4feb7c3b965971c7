#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <vector>

namespace Quib {

struct MathUtils {
  // The position of `value` between a and b, which may be outside 0 to 1. Infinite or not a number if they are equal.
  static constexpr float InverseLerpUnclamped(float a, float b, float value) { return (value - a) / (b - a); }
  // A price in hundredths of its currency: 19.99 becomes 1999, though its binary value is a little less.
  static int32_t ToHundredths(double price) {
    return int32_t(std::clamp(std::trunc(price * 100 + 1e-6), double(INT32_MIN), double(INT32_MAX)));
  }
  // The fill of a bar on which each milestone has an equal part. The progress to the next milestone is calculated from
  // all points, not only from those since the last one.
  template <class Milestone>
  static float MilestoneProgress(const std::vector<Milestone>& milestones, int32_t Milestone::* aim, int64_t score) {
    if (milestones.empty()) return 0;
    size_t reached = milestones.size();
    while (reached > 0 && score < milestones[reached - 1].*aim) --reached;
    if (reached == milestones.size()) return 1;
    const float part = float(score) / float(std::max(milestones[reached].*aim, 1));
    return std::clamp((float(reached) + part) / float(milestones.size()), 0.0f, 1.0f);
  }
};

}  // namespace Quib
