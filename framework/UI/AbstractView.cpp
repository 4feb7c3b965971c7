#include "framework/UI/AbstractView.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/UiRect.h"
#include "framework/UI/BaseView.h"
#include "framework/UI/ViewAnimatorComponent.h"

namespace Morvent {

DESCRIBE(AbstractView, Engine::Component, _useUnscaledTime);

namespace {
bool Contains(const AbstractView::StateList& states, const std::string& state) {
  return std::ranges::find(states, state) != states.end();
}
}  // namespace

void AbstractView::HandleCreation() {
  if (Owner().FindAll<AbstractView>().size() > 1) {
    Engine::Log::Error("There is more than one view on " + Owner().Name, this);
  }
}

void AbstractView::HandleSceneStart() {
  if (!IsVisible() && Configuration().DisableMode() == EDisableMode::MoveToLimbo) MoveToLimbo(true);
}

ViewConfiguration& AbstractView::Configuration() {
  if (!_configuration) _configuration = Owner().Require<ViewConfiguration>();
  return *_configuration;
}

ViewAnimatorComponent& AbstractView::ViewAnimator() {
  if (!_viewAnimator) {
    _viewAnimator = Owner().Require<ViewAnimatorComponent>();
    _viewAnimator->IntroAnimationStarting.Add(Engine::Bind<&AbstractView::EnableView>(this));
    _viewAnimator->OutroAnimationFinished.Add(Engine::Bind<&AbstractView::DisableView>(this));
  }
  return *_viewAnimator;
}

bool AbstractView::IsPlayingHideAnimation() { return ViewAnimator().IsPlayingHideAnimation(); }

// ---- Reactions to a change of state

void AbstractView::ApplyViewState(const StateList& currentStateList) {
  const StateList& showOnStates = Configuration().ShowOnStateList();
  bool isCurrent = std::ranges::any_of(showOnStates, [&](const auto& s) { return Contains(currentStateList, s); });
  if (isCurrent) {
    if (_lastViewState != EViewState::Shown) Show("", "");
  } else {
    if (_lastViewState != EViewState::Hidden) Hide("", "");
  }
}

void AbstractView::TryToHide(const StateSet& postStates, const std::string& currentState, const std::string& nextState,
                             const Engine::Any& uiContext) {
  const StateList& showOnStates = Configuration().ShowOnStateList();
  bool mustHide = Configuration().OnlyDisableWhenExitingAllStates()
                      ? ShouldHideIfAllStatesDisabled(showOnStates, postStates, currentState, nextState, IsVisible())
                      : ShouldHide(showOnStates, currentState, nextState, IsVisible());
  if (mustHide) {
    Hide(currentState, nextState);
  } else if (ShouldTransition(showOnStates, currentState, nextState, IsVisible())) {
    if (!uiContext.IsNone()) Context = uiContext;
    OnTransitionStarting();
    Transition(currentState, nextState);
  }
}

void AbstractView::TryToShow(const std::string& previousState, const std::string& currentState,
                             const Engine::Any& uiContext) {
  if (!ShouldShow(Configuration().ShowOnStateList(), previousState, currentState, IsVisible())) return;
  Context = uiContext;
  Show(previousState, currentState);
}

bool AbstractView::ShouldShow(const StateList& showOnStates, const std::string& previousState,
                              const std::string& currentState, bool isVisible) {
  if (showOnStates.empty()) return true;
  return !Contains(showOnStates, previousState) && Contains(showOnStates, currentState) && !isVisible;
}

bool AbstractView::ShouldHide(const StateList& showOnStates, const std::string& currentState,
                              const std::string& nextState, bool isVisible) {
  return isVisible && Contains(showOnStates, currentState) && !Contains(showOnStates, nextState);
}

bool AbstractView::ShouldHideIfAllStatesDisabled(const StateList& showOnStates, const StateSet& postStates,
                                                 const std::string& currentState, const std::string& nextState,
                                                 bool isVisible) {
  return ShouldHide(showOnStates, currentState, nextState, isVisible) &&
         std::ranges::none_of(showOnStates, [&](const auto& state) { return postStates.contains(state); });
}

bool AbstractView::ShouldTransition(const StateList& showOnStates, const std::string& currentState,
                                    const std::string& nextState, bool isVisible) {
  if (showOnStates.empty()) return true;
  return isVisible && Contains(showOnStates, currentState) && Contains(showOnStates, nextState);
}

// ---- Showing and hiding

void AbstractView::Show(const std::string& previousState, const std::string& currentState) {
  _lastViewState = EViewState::Shown;
  ViewAnimator().PlayIntroAnimation(previousState, currentState, _useUnscaledTime);
}

void AbstractView::Hide(const std::string& currentState, const std::string& nextState) {
  _lastViewState = EViewState::Hidden;
  ViewAnimator().PlayOutroAnimation(currentState, nextState, _useUnscaledTime);
}

void AbstractView::Transition(const std::string& currentState, const std::string& nextState) {
  ViewAnimator().PlayInternalAnimation(currentState, nextState);
}

void AbstractView::OnTransitionStarting() { TransitionStarting.Raise(*this); }
void AbstractView::EnableView(ViewAnimatorComponent&) { ToggleViewActive(true); }
void AbstractView::DisableView(ViewAnimatorComponent&) { ToggleViewActive(false); }

void AbstractView::ToggleViewActive(bool setActive) {
  switch (Configuration().DisableMode()) {
    case EDisableMode::DoNothing:
      break;
    case EDisableMode::DisableObject:
      Owner().SetActive(setActive);
      break;
    case EDisableMode::DisableCanvas:
      if (auto canvas = Owner().FindBelow<Engine::Canvas>(true)) canvas->SetEnabled(setActive);
      break;
    case EDisableMode::MoveToLimbo:
      MoveToLimbo(!setActive);
      break;
  }
  InvokeVisibilityChange({setActive});
}

void AbstractView::InvokeVisibilityChange(const VisibilityChangedEventArgs& e) { VisibilityChange.Raise(*this, e); }

void AbstractView::MoveToLimbo(bool isAway) {
  if (std::exchange(_isInLimbo, isAway) == isAway) return;
  constexpr float limbo = 9'999'999;
  Engine::Vector3 place = Owner().LocalPosition();
  if (isAway) _savedZ = place.Z;
  place.Z = isAway ? _savedZ - limbo : _savedZ;
  Owner().SetLocalPosition(place);
}

}  // namespace Morvent
