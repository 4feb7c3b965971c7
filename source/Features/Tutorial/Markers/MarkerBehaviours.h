#pragma once

#include "engine/ui/Controls.h"
#include "source/Features/Tutorial/Markers/ITutorialMarker.h"

namespace Quib {

class ClickBinding;
class IInteractable;

// What a marked object does as long as a moment of the tutorial wants it to.
class BaseTutorialMarkerBehavior : public Engine::Component {
 public:
  virtual void Release() { Engine::Destroy(this); }
  DESCRIBED(BaseTutorialMarkerBehavior)
};

// A tap on it leads the tutorial on. Whatever else the tap does comes after that.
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
  bool CanBeTapped() const { return !_waitsForClickEvent && (!_control || _control->IsInteractable()); }
  void StopListening();

  Engine::Ref<ClickBinding> _clickBinding;
  Engine::Ref<IInteractable> _interactable;
  Engine::Ref<Engine::Control> _control;
  bool _waitsForClickEvent = false;  // of one of the first two, which know what counts as a tap
  int32_t _releaseFrame = -1;        // in which the finger has left it, and its click is still to come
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

// The camera goes to the house.
class LookAtBehaviour : public BaseTutorialMarkerBehavior {
 public:
  void HandleSceneStart() override;
  DESCRIBED(LookAtBehaviour)
};

}  // namespace Quib
