#pragma once

#include "engine/ui/Pointer.h"

namespace Quib {

// The touches for anything that is moved and zoomed with fingers.
struct InputHelper {
  using TouchData = Engine::Touch;
  static std::vector<TouchData> GetTouchData(int32_t maximumAllowedTouches = -1);  // -1: all there are
  // Ends a gesture of two fingers in two calls: at the first the second finger counts as lifted, then only one is left.
  static int32_t CleanUp(std::vector<TouchData>& touches, int32_t currentTouchCount);
};

}  // namespace Quib
