#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// Copies the position of its object's rectangle into fields, where a developer's tool can read it when a layout is
// wrong.
class ShowRectInfo : public Engine::UiComponent {
 public:
  Engine::Rect Rect;
  Engine::Vector2 AnchoredPosition, SizeDelta;
  Engine::Vector3 AnchoredPosition3D, Position, LocalPosition;
  std::vector<Engine::Vector3> WorldCorners, LocalCorners;

  void HandleFrame() override;
  DESCRIBED(ShowRectInfo)
};

}  // namespace Quib
