#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/ui/UiRect.h"

namespace Quib {

// The animator that moves the whole interface: the last one that has started.
class AnimateWholeUI : public Engine::Component {
 public:
  static void TriggerAnimation(const std::string& trigger);
  static void BoolAnimation(const std::string& flag, bool value);
  void HandleSceneStart() override { _instance = this; }

 private:
  static Engine::Ref<Engine::Animator> Behaviour();
  static inline Engine::Ref<AnimateWholeUI> _instance;
  DESCRIBED(AnimateWholeUI)
};
class AnimateUIDispatcher : public Engine::Component {
 public:
  void DispatchUIAnimationTrigger(const std::string& trigger) { AnimateWholeUI::TriggerAnimation(trigger); }
  DESCRIBED(AnimateUIDispatcher)
};

class HideMeWhenEnabled : public Engine::Component {
 public:
  void HandleEnable() override;

 private:
  Engine::Ref<Engine::CanvasGroup> _hideMyCanvas;  // null: the one beside it
  DESCRIBED(HideMeWhenEnabled)
};

// Triggers one animator after the other, and starts again after each cycle.
class TriggerAnimatorListInterval : public Engine::Component {
 public:
  void PlayAnimator(int32_t index);
  void HandleFrame() override;

 private:
  std::vector<Engine::Ref<Engine::Animator>> _animatorList;
  std::string _trigger;
  float _interval = 0.3f, _intervalForFullCycle = 5;  // seconds
  float _timerCycle = 0, _timerInterval = 0;
  int32_t _counterInterval = 0;
  DESCRIBED(TriggerAnimatorListInterval)
};

class ActivateObjectAfterDelay : public Engine::Component {
 public:
  void HandleEnable() override { StartRoutine(Activate()); }

 private:
  Engine::Routine Activate();
  Engine::Ref<Engine::SceneObject> _songLoopReference;
  float _timer = 0;  // seconds
  DESCRIBED(ActivateObjectAfterDelay)
};

}  // namespace Quib
