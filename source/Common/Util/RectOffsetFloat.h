#pragma once

#include "engine/core/Type.h"

namespace Quib {

struct RectOffsetFloat {
  float top = 0, bottom = 0, left = 0, right = 0;
  static constexpr RectOffsetFloat One() { return {1, 1, 1, 1}; }
  bool operator==(const RectOffsetFloat&) const = default;
  RECORD(RectOffsetFloat)
};

}  // namespace Quib
