#pragma once

#include "engine/ui/Pointer.h"
#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// Calls its command as soon as its object is pressed.
class PressBinding : public CommandBinding, public Engine::IDownHandler {
 public:
  void HandleDown(Engine::PointerEvent&) override { Invoke(); }
  DESCRIBED(PressBinding)
};

// Its element is smaller while it is pressed.
class PressableFeedback : public Engine::Component, public Engine::IDownHandler, public Engine::IUpHandler {
 public:
  float PressedScaleMultiplier = 0.9f;

  void HandleCreation() override;
  void HandleDisable() override;
  void HandleDown(Engine::PointerEvent& event) override;
  void HandleUp(Engine::PointerEvent& event) override;

 private:
  Engine::Ref<Engine::SceneObject> _transform;  // null: its own object
  Engine::Vector3 _originalScale;
  DESCRIBED(PressableFeedback)
};

}  // namespace Quib
