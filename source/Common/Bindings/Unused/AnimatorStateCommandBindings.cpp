/*
 * Runs a command when an animator enters or leaves a state whose name is listed. Both handlers
 * share one name test and ignore the animator and the layer, so a match on any layer counts.
 */
#include "source/Common/Bindings/Unused/AnimatorStateCommandBindings.h"

#include <algorithm>

namespace Quib {

DESCRIBE(AnimatorStateEnterCommandBinding, CommandBinding, _stateNames);
DESCRIBE(AnimatorStateExitCommandBinding, CommandBinding, _stateNames);

// An empty list matches no state, so the command never runs.
static bool IsAmong(const std::vector<std::string>& names, const Engine::StateInfo& state) {
  return std::ranges::any_of(names, [&](const std::string& name) { return state.IsNamed(name); });
}

void AnimatorStateEnterCommandBinding::OnStateEnter(Engine::Animator&, const Engine::StateInfo& stateInfo, int32_t) {
  if (IsAmong(_stateNames, stateInfo)) Invoke();
}

void AnimatorStateExitCommandBinding::OnStateExit(Engine::Animator&, const Engine::StateInfo& stateInfo, int32_t) {
  if (IsAmong(_stateNames, stateInfo)) Invoke();
}

}  // namespace Quib
