#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

struct WorldToCanvasPosition {
  // The position at which an object of the 3D scene appears on the canvas, relative to the pivot of the canvas's
  // rectangle.
  static Engine::Vector2 ConvertWorldToCanvasPosition(const Engine::UiRect& canvasRect, const Engine::Camera& camera,
                                                      Engine::Vector3 position) {
    const Engine::Vector3 place = camera.ToViewport(position);
    const Engine::Vector2 size = canvasRect.Size();
    return {(place.X - canvasRect.Pivot.X) * size.X, (place.Y - canvasRect.Pivot.Y) * size.Y};
  }
};

}  // namespace Quib
