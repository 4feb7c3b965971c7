#pragma once

#include "engine/core/Type.h"

namespace Quib {

struct MinMaxRangeData {
  float Min = 0, Max = 0;
  bool operator==(const MinMaxRangeData&) const = default;
  RECORD(MinMaxRangeData)
};

}  // namespace Quib
