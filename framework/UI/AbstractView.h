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

// The root of a screen, panel or popup. Its ViewConfiguration names the states in which it shows; its animator brings
// it in and out. An empty state name in the operations below means "no matter which".
class AbstractView : public Engine::Component {
 public:
  using StateList = std::vector<std::string>;
  using StateSet = std::unordered_set<std::string>;

  Engine::Event<AbstractView&, const VisibilityChangedEventArgs&> VisibilityChange;
  Engine::Event<AbstractView&> TransitionStarting;
  Engine::Any Context;  // what the last change of state brought for this view

  virtual void BindManager() = 0;  // joins its controller, which shows it if its state is current
  void HandleCreation() override;
  void HandleSceneStart() override;
  virtual void InvokeVisibilityChange(const VisibilityChangedEventArgs& e);

  bool IsVisible() const { return _lastViewState == EViewState::Shown; }  // from the request on, not from its end
  bool IsPlayingHideAnimation();
  ViewConfiguration& Configuration();
  ViewAnimatorComponent& ViewAnimator();

  void ApplyViewState(const StateList& currentStateList);
  // Before and after a change of state. postStates: those that stay current on other layers.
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
  float _savedZ = 0;  // where the view returns to
  DESCRIBED(AbstractView)
};

}  // namespace Morvent
