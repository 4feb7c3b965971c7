/*
 * Runs a state machine whose transitions are polled. A change of state calls Exit, then Enter, and
 * then collects the transitions that leave the current state; Update tests only that collected
 * list. So Update does nothing until ChangeStateTo has run once.
 */
#include "source/Common/FSM/FSM.h"

#include <algorithm>

#include "engine/core/Error.h"

namespace Quib {

FSMTransition::FSMTransition(std::shared_ptr<IState> originState, std::shared_ptr<IState> targetState,
                             const std::vector<std::shared_ptr<IRequirement>>& requirements)
    : OriginState(std::move(originState)), TargetState(std::move(targetState)) {
  for (const auto& requirement : requirements) AddRequirement(requirement);
}

void FSMTransition::AddRequirement(std::shared_ptr<IRequirement> requirement) {
  const IRequirement& added = *requirement;
  // The key is the object's dynamic class, not IRequirement, so GetRequirement can find it by its
  // exact type.
  _requirements.Add(typeid(added), std::move(requirement));
}

bool FSMTransition::IsReadyToTransit() const {
  // Without requirements this is true, so such a transition is taken at the next Update.
  return std::ranges::all_of(_requirements, [](const auto& entry) { return entry.second->IsMet(); });
}

void FSM::ChangeStateTo(std::shared_ptr<IState> newState) {
  if (newState == CurrentState) return;
  if (!newState) throw Engine::MissingArgumentError("A state machine can't change to a null state.", "newState");
  if (auto oldState = CurrentState) oldState->Exit();
  CurrentState = newState;
  newState->Enter();
  // Collected after Enter and by CurrentState, not newState, so the list is still right if Enter
  // itself has changed the state.
  _currentStateTransitions.clear();
  std::ranges::copy_if(_transitions, std::back_inserter(_currentStateTransitions),
                       [this](const auto& transition) { return transition->OriginState == CurrentState; });
}

void FSM::AddTransition(std::shared_ptr<FSMTransition> transition) { _transitions.push_back(std::move(transition)); }

void FSM::Update() {
  // If several transitions are open, the one added first wins.
  auto open = std::ranges::find_if(_currentStateTransitions, &FSMTransition::IsReadyToTransit,
                                   [](const auto& transition) -> const FSMTransition& { return *transition; });
  if (open != _currentStateTransitions.end()) ChangeStateTo((*open)->TargetState);
}

}  // namespace Quib
