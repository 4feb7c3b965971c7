/*
 * Runs a table of states and transitions. An event is looked up together with the current state,
 * and a match stops the running entry action, switches the state, tells the listener and starts
 * the new action.
 */
#include "source/Game/Account/StateMachine.h"

namespace Quib::Account {

Engine::Routine BaseState::OnEnterState(EEvents) { co_return; }
void BaseState::TriggerEvent(EEvents evt) const {
  // A state that has been left can no longer move the machine, so a late answer to its action has
  // no effect.
  if (IsCurrent()) _fsm->TriggerEvent(evt);
}
bool BaseState::IsCurrent() const { return _fsm && _fsm->CurrentState() == _state; }

StateMachine::StateMachine(EAccountState start) : _start(start), _currentState(start) {
  RegisterState(Engine::MakeOwned<BaseState>(start));
}

void StateMachine::RegisterState(Engine::Owned<BaseState> state) {
  state->SetFSM(*this);
  // The first state registered under a key stays; a later one is dropped, also one for the start
  // state.
  _registeredStates.try_emplace(state->State(), std::move(state));
}

void StateMachine::RegisterTransition(EAccountState from, EEvents evt, EAccountState to) {
  // Both states must be registered before their transition, otherwise it is silently left out.
  if (_registeredStates.contains(from) && _registeredStates.contains(to)) {
    _registeredTransitions.try_emplace({from, evt}, to);
  }
}

bool StateMachine::Start(EAccountState state) {
  if (_currentState != _start || !_registeredStates.contains(state)) return false;
  Enter(state, EEvents::Unknown);
  return true;
}

void StateMachine::TriggerEvent(EEvents evt) {
  auto next = _registeredTransitions.find({_currentState, evt});
  if (next != _registeredTransitions.end()) Enter(next->second, evt);
}

// The routine of an entry may switch to the next state before `Start` returns. Then `_entry` is already the newer
// one's.
void StateMachine::Enter(EAccountState state, EEvents evt) {
  Engine::Routines::Stop(_entry);
  _entry = {};
  _currentState = state;
  OnAccountStateChanged(state);
  // The listener may have triggered an event and so entered another state already; this state's
  // action must not start then.
  if (_currentState != state) return;
  auto entry = Engine::Routines::Start(_registeredStates.at(state)->OnEnterState(evt));
  if (_currentState == state && entry.IsRunning()) _entry = entry;
}

}  // namespace Quib::Account
