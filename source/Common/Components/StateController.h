#pragma once

#include "engine/core/Callback.h"

namespace Quib {

// A state whose `ChangeState` notifies the listeners even if the value is the same.
template <class T>
class StateController {
 public:
  T State{};  // setting it directly notifies nobody
  Engine::Event<T> OnChanged;

  void ChangeState(T newState) {
    State = newState;
    OnChanged.Raise(newState);
  }
};

}  // namespace Quib
