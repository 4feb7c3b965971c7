#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "engine/scene/Component.h"

namespace Morvent {

class ViewAnimatorComponent;
class ViewConfiguration;

struct VisibilityChangedEventArgs {
  bool IsVisible = false;
};

ENUM(EViewState, None = 0, Shown = 1, Hidden = 2);

// The root of a screen, panel or popup. Its ViewConfiguration lists the states in which it is visible; its animator
// shows and hides it.
class AbstractView : public Engine::Component {
 public:
  using StateList = std::vector<std::string>;
  using StateSet = std::unordered_set<std::string>;

  Engine::Event<AbstractView&, const VisibilityChangedEventArgs&> VisibilityChange;
  Engine::Event<AbstractView&> TransitionStarting;
  Engine::Any Context;  // data that a change of state has passed to this view

  virtual void BindManager() = 0;  // registers with its controller, which shows the view if one of its states is active
  void HandleCreation() override;
  void HandleSceneStart() override;
  virtual void InvokeVisibilityChange(const VisibilityChangedEventArgs& e);

  // True from the request to show the view until the request to hide it, even during the animations.
  bool IsVisible() const { return _lastViewState == EViewState::Shown; }
  bool IsPlayingHideAnimation();
  ViewConfiguration& Configuration();
  ViewAnimatorComponent& ViewAnimator();

  void ApplyViewState(const StateList& currentStateList);
  // Called before and after a change of state. postStates: the states that remain active on other layers.
  void TryToHide(const StateSet& postStates, const std::string& currentState, const std::string& nextState,
                 const Engine::Any& uiContext);
  void TryToShow(const std::string& previousState, const std::string& currentState, const Engine::Any& uiContext);
  void Show(const std::string& previousState, const std::string& currentState);
  void Hide(const std::string& currentState, const std::string& nextState);
  void Transition(const std::string& currentState, const std::string& nextState);
  void OnTransitionStarting();
  void EnableView(ViewAnimatorComponent& sender);
  void DisableView(ViewAnimatorComponent& sender);
  void ToggleViewActive(bool setActive);

  static bool ShouldShow(const StateList& showOnStates, const std::string& previousState,
                         const std::string& currentState, bool isVisible);
  static bool ShouldHide(const StateList& showOnStates, const std::string& currentState, const std::string& nextState,
                         bool isVisible);
  static bool ShouldHideIfAllStatesDisabled(const StateList& showOnStates, const StateSet& postStates,
                                            const std::string& currentState, const std::string& nextState,
                                            bool isVisible);
  static bool ShouldTransition(const StateList& showOnStates, const std::string& currentState,
                               const std::string& nextState, bool isVisible);

 protected:
  bool _useUnscaledTime = true;  // for its delays

 private:
  void MoveToLimbo(bool isAway);

  Engine::Ref<ViewConfiguration> _configuration;
  Engine::Ref<ViewAnimatorComponent> _viewAnimator;
  EViewState _lastViewState = EViewState::None;
  bool _isInLimbo = false;
  float _savedZ = 0;  // the z position to restore
  DESCRIBED(AbstractView)
};

}  // namespace Morvent
