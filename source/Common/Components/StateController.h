#pragma once

#include "engine/core/Callback.h"

namespace Quib {

// A state that tells its listeners of every change, also of one to the same value.
template <class T>
class StateController {
 public:
  T State{};  // a write tells nobody
  Engine::Event<T> OnChanged;

  void ChangeState(T newState) {
    State = newState;
    OnChanged.Raise(newState);
  }
};

}  // namespace Quib
