#pragma once

#include "engine/core/Type.h"

namespace Quib {

// The side or corner of the screen where something is, or to which it points.
ENUM(Orientations, None = 0, Bottom = 1, Top = 2, Left = 3, Right = 4, TopLeft = 5, TopRight = 6, BottomLeft = 7,
     BottomRight = 8);

}  // namespace Quib
