#pragma once

#include "engine/core/Math.h"

namespace Quib {

struct CityBuilderUtils {
  // Narrow screens look a little to the left, so that the same part of the city is in the middle.
  static Engine::Vector2 AppendAspectRatioDependentCameraOffset(Engine::Vector2 position);
};

}  // namespace Quib
