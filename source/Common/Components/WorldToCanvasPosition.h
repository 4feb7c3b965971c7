#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

struct WorldToCanvasPosition {
  // Where on the canvas a thing in the world is seen, as a place in its rectangle.
  static Engine::Vector2 ConvertWorldToCanvasPosition(const Engine::UiRect& canvasRect, const Engine::Camera& camera,
                                                      Engine::Vector3 position) {
    const Engine::Vector3 place = camera.ToViewport(position);
    const Engine::Vector2 size = canvasRect.Size();
    return {(place.X - canvasRect.Pivot.X) * size.X, (place.Y - canvasRect.Pivot.Y) * size.Y};
  }
};

}  // namespace Quib
