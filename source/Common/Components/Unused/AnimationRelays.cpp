/*
 * Small components that pass triggers on to animators, or show and hide something at a set time.
 * The static calls for the whole interface look up the animator beside the registered instance
 * each time, and do nothing if there is none. The others work on their own references.
 */
#include "source/Common/Components/Unused/AnimationRelays.h"

#include <sstream>

#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(AnimateWholeUI, Engine::Component);
DESCRIBE(AnimateUIDispatcher, Engine::Component, DispatchUIAnimationTrigger);
DESCRIBE(HideMeWhenEnabled, Engine::Component, _hideMyCanvas);
DESCRIBE(TriggerAnimatorListInterval, Engine::Component, _animatorList, _trigger, _interval, _intervalForFullCycle,
         PlayAnimator);
DESCRIBE(ActivateObjectAfterDelay, Engine::Component, _songLoopReference, _timer);

// ---- The whole interface

Engine::Ref<Engine::Animator> AnimateWholeUI::Behaviour() {
  return _instance ? _instance->Owner().Find<Engine::Animator>() : nullptr;
}
void AnimateWholeUI::TriggerAnimation(const std::string& trigger) {
  if (auto animator = Behaviour()) animator->SetTrigger(trigger);
}
void AnimateWholeUI::BoolAnimation(const std::string& flag, bool value) {
  if (auto animator = Behaviour()) animator->SetBool(flag, value);
}

// ---- At a time

void HideMeWhenEnabled::HandleEnable() {
  if (!_hideMyCanvas) _hideMyCanvas = Owner().Find<Engine::CanvasGroup>();
  if (_hideMyCanvas) _hideMyCanvas->Alpha = 0;
}

Engine::Routine ActivateObjectAfterDelay::Activate() {
  co_await Engine::Seconds(_timer);
  if (_songLoopReference) _songLoopReference->SetActive(true);
}

// An index outside the list throws, and an animator on an inactive object is skipped.
void TriggerAnimatorListInterval::PlayAnimator(int32_t index) {
  const auto& animator = _animatorList.at(size_t(index));
  if (animator && animator->Owner().IsActiveInScene()) animator->SetTrigger(_trigger);
}

// The short timer spaces the triggers, the long one restarts the list. With 0.3 and 5 seconds,
// about 16 animators get a turn in a cycle, and those further back in the list get none. A shorter
// list rests until the cycle ends.
void TriggerAnimatorListInterval::HandleFrame() {
  _timerCycle += Engine::Time::Delta();
  if (_timerCycle > _intervalForFullCycle) {
    _timerCycle = _timerInterval = 0;
    _counterInterval = 0;
  }
  _timerInterval += Engine::Time::Delta();
  if (_timerInterval < _interval || _counterInterval >= int32_t(_animatorList.size())) return;
  // The counter advances even if the animator is skipped, so an inactive one still uses up its
  // interval.
  PlayAnimator(_counterInterval++);
  _timerInterval = 0;
}

}  // namespace Quib
