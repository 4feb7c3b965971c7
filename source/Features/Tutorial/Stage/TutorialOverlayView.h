#pragma once

#include "engine/ui/Controls.h"

namespace Quib {

// Covers the whole screen while the tutorial speaks. A tap on it moves the tutorial on.
class TutorialOverlayView : public Engine::Component, public Engine::IClickHandler {
 public:
  void HandleCreation() override { _control = Owner().Find<Engine::Control>(); }
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  Engine::Ref<Engine::Control> _control;
  DESCRIBED(TutorialOverlayView)
};

}  // namespace Quib
