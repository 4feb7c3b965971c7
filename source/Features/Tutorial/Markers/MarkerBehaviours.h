#pragma once

#include "engine/ui/Controls.h"
#include "source/Features/Tutorial/Markers/ITutorialMarker.h"

namespace Quib {

class ClickBinding;
class IInteractable;

// A behaviour that a marked object gets during a moment of the tutorial.
class BaseTutorialMarkerBehavior : public Engine::Component {
 public:
  virtual void Release() { Engine::Destroy(this); }
  DESCRIBED(BaseTutorialMarkerBehavior)
};

// A tap on the object moves the tutorial on, and also has its usual effect.
class AdvanceTutorialBehavior : public BaseTutorialMarkerBehavior,
                                public Engine::IClickHandler,
                                public Engine::IUpHandler {
 public:
  void HandleSceneStart() override;
  void HandleUp(Engine::PointerEvent& event) override;
  void HandleClick(Engine::PointerEvent& event) override;
  void HandleDisable() override;
  void Release() override;

 protected:
  virtual void Advance();

 private:
  void HandleTap();
  bool CanBeTapped() const;
  void StopListening();

  Engine::Ref<ClickBinding> _clickBinding;
  Engine::Ref<IInteractable> _interactable;
  Engine::Ref<Engine::Control> _control;
  bool _waitsForClickEvent = false;  // _clickBinding or _interactable reports taps, so plain clicks don't count
  int32_t _releaseFrame = -1;        // the frame in which the finger was lifted, while the click is still to come
  DESCRIBED(AdvanceTutorialBehavior)
};
class AdvanceStepConfigBehaviour : public AdvanceTutorialBehavior {
 protected:
  void Advance() override;
  DESCRIBED(AdvanceStepConfigBehaviour)
};

class HideBehaviour : public BaseTutorialMarkerBehavior {
 public:
  void HandleSceneStart() override;
  void Release() override;

 private:
  bool _wasActive = false;
  DESCRIBED(HideBehaviour)
};

// Moves the camera to the marked house.
class LookAtBehaviour : public BaseTutorialMarkerBehavior {
 public:
  void HandleSceneStart() override;
  DESCRIBED(LookAtBehaviour)
};

}  // namespace Quib
