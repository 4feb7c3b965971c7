#include "framework/UI/ViewConfiguration.h"

namespace Morvent {

DESCRIBE(StateTrigger, void, FromState, ToState, Trigger);
DESCRIBE(ViewConfiguration, Engine::Component, _introDelay, _outroDelay, _exitState, _disableMode,
         _onlyHideWhenExitingAllStates, _transitionIntroTriggers, _transitionOutroTriggers, _transitionInternalTriggers,
         _showOnStateList);

bool ViewConfiguration::ContainsAnimation() const {
  return !_transitionIntroTriggers.empty() || !_transitionOutroTriggers.empty() || !_transitionInternalTriggers.empty();
}

}  // namespace Morvent
