#include "source/Common/Components/AnimationRelays.h"

#include <algorithm>
#include <sstream>

#include "engine/core/Text.h"
#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(AnimateWholeUI, Engine::Component);
DESCRIBE(AnimateUIDispatcher, Engine::Component, DispatchUIAnimationTrigger);
DESCRIBE(HideMeWhenEnabled, Engine::Component, _hideMyCanvas);
DESCRIBE(TriggerAnimatorListInterval, Engine::Component, _animatorList, _trigger, _interval, _intervalForFullCycle,
         PlayAnimator);
DESCRIBE(RemoteAnimatorParameter, Engine::Component, AnimatorsRemoteControl, TriggerAnimator, BoolAnimator,
         ActiveAndTriggerAnimator, CloseBalloonsAndTexts);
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

void TriggerAnimatorListInterval::PlayAnimator(int32_t index) {
  const auto& animator = _animatorList.at(size_t(index));
  if (animator && animator->Owner().IsActiveInScene()) animator->SetTrigger(_trigger);
}

void TriggerAnimatorListInterval::HandleFrame() {
  _timerCycle += Engine::Time::Delta();
  if (_timerCycle > _intervalForFullCycle) {
    _timerCycle = _timerInterval = 0;
    _counterInterval = 0;
  }
  _timerInterval += Engine::Time::Delta();
  if (_timerInterval < _interval || _counterInterval >= int32_t(_animatorList.size())) return;
  PlayAnimator(_counterInterval++);
  _timerInterval = 0;
}

// ---- By a text

Engine::Ref<Engine::Animator> RemoteAnimatorParameter::ReadAnimator(std::istream& text) const {
  size_t index = 0;
  return text >> index && index < AnimatorsRemoteControl.size() ? AnimatorsRemoteControl[index] : nullptr;
}

void RemoteAnimatorParameter::TriggerAnimator(const std::string& text) {
  std::istringstream parts(text);
  auto animator = ReadAnimator(parts);
  std::string trigger;
  if (parts >> trigger && animator) animator->SetTrigger(trigger);
}

void RemoteAnimatorParameter::BoolAnimator(const std::string& text) {
  std::istringstream parts(text);
  auto animator = ReadAnimator(parts);
  std::string flag, value;
  if (!(parts >> flag >> value) || !animator) return;
  value = Engine::ToLower(value);
  if (value == "true" || value == "false") animator->SetBool(flag, value == "true");
}

void RemoteAnimatorParameter::ActiveAndTriggerAnimator(const std::string& text) {
  std::istringstream parts(text);
  auto animator = ReadAnimator(parts);
  if (!animator) return;
  animator->Owner().SetActive(true);
  TriggerAnimator(text);
}

void RemoteAnimatorParameter::CloseBalloonsAndTexts() {
  for (const auto& animator : AnimatorsRemoteControl) {
    if (animator && HasParameter(*animator, "instant_out")) animator->SetTrigger("instant_out");
  }
}

bool RemoteAnimatorParameter::HasParameter(const Engine::Animator& animator, Engine::NameId name) {
  const auto parameters = animator.Parameters();
  return std::ranges::count(parameters, name, &Engine::AnimatorParameter::Id) > 0;
}

}  // namespace Quib
