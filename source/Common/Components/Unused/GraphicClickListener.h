#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Quib {

// Blocks taps, and is invisible.
class GraphicRaycastBlocker : public Engine::Graphic {
 public:
  void HandleSceneStart() override;
  DESCRIBED(GraphicRaycastBlocker)
};

// Blocks taps and reports clicks.
class GraphicClickListener : public GraphicRaycastBlocker, public Engine::IClickHandler {
 public:
  Engine::Event<const Engine::PointerEvent&> OnClick;
  void HandleClick(Engine::PointerEvent& event) override { OnClick.Raise(event); }
  DESCRIBED(GraphicClickListener)
};

}  // namespace Quib
