#pragma once

#include "engine/ui/Pointer.h"

namespace Quib {

// The back button of the main screens.
class QuibStateFlowComponent : public Engine::Component, public Engine::IClickHandler {
 public:
  void HandleClick(Engine::PointerEvent&) override { OnPointerClick(); }
  void OnPointerClick();
  DESCRIBED(QuibStateFlowComponent)
};

}  // namespace Quib
