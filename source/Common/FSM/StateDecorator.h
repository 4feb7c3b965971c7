#pragma once

#include <string>

#include "source/Common/FSM/FSM.h"

namespace Quib {

// Adds an effect to entering and leaving another state. Derived classes call the base first. So of nested decorators,
// the innermost state is entered first, and also left first.
class StateDecorator : public virtual IState {
 public:
  explicit StateDecorator(std::shared_ptr<IState> state) : _state(std::move(state)) {}  // null: only the effect
  void Enter() override {
    if (_state) _state->Enter();
  }
  void Exit() override {
    if (_state) _state->Exit();
  }

 protected:
  std::shared_ptr<IState> _state;
};

// Gives a state a name that a debugger can show.
class DebugStateDecorator : public StateDecorator {
 public:
  DebugStateDecorator(std::string name, std::shared_ptr<IState> state)
      : StateDecorator(std::move(state)), _name(std::move(name)) {}

 private:
  std::string _name;
};

}  // namespace Quib
