#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "framework/UI/StateNames.h"

namespace Morvent {

// The animator trigger for a change between certain states. An empty list, or "NONE" in it, stands for any state.
struct StateTrigger {
  std::string FromState, ToState, Trigger;
  const std::vector<std::string>& FromStateList() const { return _from.Of(FromState); }
  const std::vector<std::string>& ToStateList() const { return _to.Of(ToState); }
  RECORD(StateTrigger)

  StateNames _from, _to;
};

// How a view is hidden.
ENUM(EDisableMode, DoNothing = -1, DisableObject = 0, DisableCanvas = 1, MoveToLimbo = 2);

// Added to a view: the states in which it is visible, and its animations.
class ViewConfiguration : public Engine::Component {
 public:
  static inline bool IgnoreDelay = false;  // applies to all views

  float IntroDelay() const { return IgnoreDelay ? 0 : _introDelay; }
  float OutroDelay() const { return IgnoreDelay ? 0 : _outroDelay; }
  const std::string& ExitState() const { return _exitState; }
  EDisableMode DisableMode() const { return _disableMode; }
  bool OnlyDisableWhenExitingAllStates() const { return _onlyHideWhenExitingAllStates; }
  const std::vector<StateTrigger>& TransitionIntroTriggers() const { return _transitionIntroTriggers; }
  const std::vector<StateTrigger>& TransitionOutroTriggers() const { return _transitionOutroTriggers; }
  const std::vector<StateTrigger>& TransitionInternalTriggers() const { return _transitionInternalTriggers; }
  std::vector<std::string>& ShowOnStateList() { return _showOnStateList; }  // empty: every state
  bool ContainsAnimation() const;

 private:
  float _introDelay = 0, _outroDelay = 0;  // seconds
  std::string _exitState = "Exit";         // the animator state that ends the outro
  EDisableMode _disableMode = EDisableMode::DisableObject;
  bool _onlyHideWhenExitingAllStates = true;
  std::vector<StateTrigger> _transitionIntroTriggers, _transitionOutroTriggers, _transitionInternalTriggers;
  std::vector<std::string> _showOnStateList;
  DESCRIBED(ViewConfiguration)
};

}  // namespace Morvent
