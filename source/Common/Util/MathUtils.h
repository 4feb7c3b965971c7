#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <vector>

namespace Quib {

struct MathUtils {
  // Where `value` lies between a and b, beyond 0 and 1 too. Infinite or no number when they are the same.
  static constexpr float InverseLerpUnclamped(float a, float b, float value) { return (value - a) / (b - a); }
  // A price as its currency counts it: 19.99 is 1999, though in binary it is a little less.
  static int32_t ToHundredths(double price) {
    return int32_t(std::clamp(std::trunc(price * 100 + 1e-6), double(INT32_MIN), double(INT32_MAX)));
  }
  // How far a bar is filled on which each milestone has an equal part. Towards the next one all points count, not only
  // those since the last one.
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
