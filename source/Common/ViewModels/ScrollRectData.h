#pragma once

#include "engine/core/Type.h"

namespace Quib {

ENUM(EScrollRectOrientation, Horizontal = 0, Vertical = 1);

// The position of a scroll view: 0 at the left or bottom end, 1 at the right or top end.
struct ScrollRectData {
  float Value = 0;
  EScrollRectOrientation Orientation = EScrollRectOrientation::Horizontal;
  bool operator==(const ScrollRectData&) const = default;
};

}  // namespace Quib
