#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Quib {

// Stands in the way of touches and can't be seen.
class GraphicRaycastBlocker : public Engine::Graphic {
 public:
  void HandleSceneStart() override;
  DESCRIBED(GraphicRaycastBlocker)
};

// Stands in the way of touches and tells of clicks.
class GraphicClickListener : public GraphicRaycastBlocker, public Engine::IClickHandler {
 public:
  Engine::Event<const Engine::PointerEvent&> OnClick;
  void HandleClick(Engine::PointerEvent& event) override { OnClick.Raise(event); }
  DESCRIBED(GraphicClickListener)
};

}  // namespace Quib
