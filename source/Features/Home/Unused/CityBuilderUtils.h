#pragma once

#include "engine/core/Math.h"

namespace Quib {

struct CityBuilderUtils {
  // Moves the camera a little to the left on narrow screens, so that the same part of the city is in the middle.
  static Engine::Vector2 AppendAspectRatioDependentCameraOffset(Engine::Vector2 position);
};

}  // namespace Quib
