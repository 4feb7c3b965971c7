#pragma once

#include <map>

#include "engine/core/Routine.h"
#include "engine/core/Type.h"

namespace Quib {

enum class EAccountState : int32_t;

namespace Account {

ENUM(EEvents, Unknown = 0, TokenTimeout = 1, Success = 2, Failure = 3, TryAgain = 4, Timeout = 5, Reset = 6, Ban = 7);

class StateMachine;

// The action on entering a state. It is stopped when the machine leaves that state.
class BaseState : public Engine::Object {
 public:
  explicit BaseState(EAccountState state) : _state(state) {}
  EAccountState State() const { return _state; }
  void SetFSM(StateMachine& fsm) { _fsm = fsm; }
  virtual Engine::Routine OnEnterState(EEvents evt);

 protected:
  void TriggerEvent(EEvents evt) const;
  bool IsCurrent() const;

 private:
  EAccountState _state;
  Engine::Ref<StateMachine> _fsm;
};
using IState = BaseState;

// Goes from state to state by events. An event for which the current state has no transition is ignored.
class StateMachine : public Engine::Object {
 public:
  explicit StateMachine(EAccountState start);
  void RegisterState(Engine::Owned<BaseState> state);
  void RegisterTransition(EAccountState from, EEvents evt, EAccountState to);  // only the first one for a pair counts
  bool Start(EAccountState state);                                             // only out of the first state
  void TriggerEvent(EEvents evt);
  EAccountState CurrentState() const { return _currentState; }

  Engine::Callback<void(EAccountState)> OnAccountStateChanged;

 private:
  void Enter(EAccountState state, EEvents evt);

  std::map<EAccountState, Engine::Owned<BaseState>> _registeredStates;
  std::map<std::pair<EAccountState, EEvents>, EAccountState> _registeredTransitions;
  EAccountState _start, _currentState;
  Engine::RoutineHandle _entry;
};

}  // namespace Account
}  // namespace Quib
