#include "framework/UI/ViewAnimatorComponent.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Pools/PooledList.h"
#include "framework/UI/StateEntry.h"

namespace Morvent {

DESCRIBE(ViewAnimatorComponent, Engine::Component);

namespace {
constexpr float _longestOutro = 10;  // real seconds

void End(Engine::RoutineHandle& routine) { EventProxy::StopCoroutine(std::exchange(routine, {})); }
Engine::Wait Delay(float seconds, bool isUnscaled) {
  return isUnscaled ? Engine::RealSeconds(seconds) : Engine::Seconds(seconds);
}
bool Matches(const std::vector<std::string>& states, const std::string& state) {
  return states.empty() || std::ranges::any_of(states, [&](const std::string& listed) {
           return listed == state || listed == StateEntry::EmptyStateName;
         });
}
}  // namespace

ViewConfiguration& ViewAnimatorComponent::Configuration() {
  if (!_configuration) _configuration = Owner().Require<ViewConfiguration>();
  return *_configuration;
}

Engine::Ref<Engine::Animator> ViewAnimatorComponent::Animator() {
  if (!_animator) _animator = Owner().Find<Engine::Animator>();
  return _animator;
}

// ---- Intro

void ViewAnimatorComponent::PlayIntroAnimation(const std::string& fromState, const std::string& toState,
                                               bool useUnscaledTime) {
  const uint32_t animation = ++_animationCount;
  EndOutro();
  if (animation != _animationCount) return;  // a listener has started another animation
  AbortIntro();
  AbortTransition();
  PlayAnimationParameters change{fromState, toState};
  if (float delay = Configuration().IntroDelay(); delay > 0) {
    _introRoutine = EventProxy::StartCoroutine(DelayIntro(delay, useUnscaledTime, change));
  } else {
    StartIntro(change);
  }
}

Engine::Routine ViewAnimatorComponent::DelayIntro(float seconds, bool isUnscaled, PlayAnimationParameters change) {
  co_await Delay(seconds, isUnscaled);
  _introRoutine = {};
  StartIntro(change);
}

void ViewAnimatorComponent::StartIntro(const PlayAnimationParameters& change) {
  const uint32_t animation = _animationCount;
  OnIntroAnimationStarting();
  if (animation != _animationCount) return;
  Forget(Configuration().TransitionOutroTriggers());
  if (Owner().IsActiveInScene()) {
    PlayTransition(Configuration().TransitionIntroTriggers(), change.FromState, change.ToState);
  } else {
    _introParameters = change;
  }
}

void ViewAnimatorComponent::AbortIntro() {
  _introParameters.reset();
  End(_introRoutine);
}

// ---- Outro

void ViewAnimatorComponent::PlayOutroAnimation(const std::string& fromState, const std::string& toState,
                                               bool useUnscaledTime) {
  ++_animationCount;
  AbortIntro();
  AbortTransition();
  AbortOutro();
  _isHiding = true;
  PlayAnimationParameters change{fromState, toState};
  if (float delay = Configuration().OutroDelay(); delay > 0) {
    _outroRoutine = EventProxy::StartCoroutine(DelayOutro(delay, useUnscaledTime, change));
  } else {
    StartOutro(change);
  }
}

Engine::Routine ViewAnimatorComponent::DelayOutro(float seconds, bool isUnscaled, PlayAnimationParameters change) {
  co_await Delay(seconds, isUnscaled);
  StartOutro(change);
}

void ViewAnimatorComponent::StartOutro(const PlayAnimationParameters& change) {
  if (!Owner().IsActiveInScene()) return EndOutro();
  Forget(Configuration().TransitionIntroTriggers());
  _outroRoutine = EventProxy::StartCoroutine(WaitForExitState());
  if (!_isHiding) return;  // it was already in its exit state; the trigger would stay set and disturb the next intro
  bool isLeaving = PlayTransition(Configuration().TransitionOutroTriggers(), change.FromState, change.ToState);
  if (!isLeaving || !HasExitState()) EndOutro();
}

bool ViewAnimatorComponent::HasExitState() {
  Engine::Ref<Engine::AnimatorController> controller = Animator()->Controller();
  if (controller && controller->Base) controller = controller->Base;
  bool hasState =
      controller && !controller->Layers.empty() && controller->Layers[0].States.contains(Configuration().ExitState());
  if (!hasState) {
    Engine::Log::Warning("The animator of " + Owner().Name + " has no state " + Configuration().ExitState(), this);
  }
  return hasState;
}

Engine::Routine ViewAnimatorComponent::WaitForExitState() {
  double latestEnd = Engine::Time::UnscaledNow() + _longestOutro;
  while (Animator() && !Animator()->State().IsNamed(Configuration().ExitState())) {
    if (Engine::Time::UnscaledNow() > latestEnd) {
      Engine::Log::Warning(
          Owner().Name + " is disabled, because its animator doesn't reach the state " + Configuration().ExitState(),
          this);
      break;
    }
    co_await Engine::NextFrame();
  }
  EndOutro();
}

void ViewAnimatorComponent::EndOutro() {
  if (!_isHiding) return;
  AbortOutro();
  OnOutroAnimationFinished();
}

void ViewAnimatorComponent::AbortOutro() {
  _isHiding = false;
  End(_outroRoutine);
}

// ---- Triggers

void ViewAnimatorComponent::PlayInternalAnimation(const std::string& fromState, const std::string& toState) {
  if (Owner().IsActiveInScene()) {
    PlayTransition(Configuration().TransitionInternalTriggers(), fromState, toState);
  } else {
    _transitionParameters = {fromState, toState};
  }
}

void ViewAnimatorComponent::AbortTransition() { _transitionParameters.reset(); }

bool ViewAnimatorComponent::PlayTransition(const std::vector<StateTrigger>& triggers, const std::string& fromState,
                                           const std::string& toState) {
  PooledList<std::string> fitting;
  GetTriggerListForTransitionNonAlloc(triggers, fromState, toState, fitting);
  return SetAnimatorTriggers(fitting);
}

void ViewAnimatorComponent::GetTriggerListForTransitionNonAlloc(const std::vector<StateTrigger>& list,
                                                                const std::string& fromState,
                                                                const std::string& toState,
                                                                std::vector<std::string>& result) {
  for (const StateTrigger& entry : list) {
    if (!Matches(entry.FromStateList(), fromState) || !Matches(entry.ToStateList(), toState)) continue;
    if (std::ranges::find(result, entry.Trigger) == result.end()) result.push_back(entry.Trigger);
    return;
  }
}

bool ViewAnimatorComponent::SetAnimatorTriggers(const std::vector<std::string>& triggers) {
  if (!Animator()) return false;
  bool isKnown = false;
  for (const std::string& trigger : triggers) {
    Animator()->SetTrigger(trigger);
    isKnown |= Animator()->Get(trigger) != 0;
  }
  return isKnown;
}

// Resets triggers that the animator hasn't consumed yet: they would play the outro during the intro, or vice versa.
void ViewAnimatorComponent::Forget(const std::vector<StateTrigger>& triggers) {
  if (!Animator()) return;
  for (const StateTrigger& entry : triggers) Animator()->ResetTrigger(entry.Trigger);
}

// ---- Activation of its object

void ViewAnimatorComponent::HandleEnable() {
  if (auto change = std::exchange(_introParameters, {})) {
    PlayTransition(Configuration().TransitionIntroTriggers(), change->FromState, change->ToState);
  }
  if (auto change = std::exchange(_transitionParameters, {})) {
    PlayTransition(Configuration().TransitionInternalTriggers(), change->FromState, change->ToState);
  }
}

void ViewAnimatorComponent::HandleDisable() { EndOutro(); }

void ViewAnimatorComponent::HandleDestruction() {
  AbortIntro();
  AbortTransition();
  AbortOutro();
}

}  // namespace Morvent
