#pragma once

#include "engine/ui/UiRect.h"

namespace Quib {

// Tells where the rectangle on its object stands, for whoever looks for a fault in a layout: a tool reads the fields.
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
