#pragma once

#include <cstdint>

namespace Quib {

// What a level bar shows.
struct LevelProgressModel {
  int32_t Level = 0;
  float XpProportion = 0;       // of the way to the next level
  int32_t ForceFromLevel = -1;  // where the bar begins; negative: where it was
  bool operator==(const LevelProgressModel&) const = default;
};

}  // namespace Quib
