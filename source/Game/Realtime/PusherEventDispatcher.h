#pragma once

#include <deque>

#include "engine/core/Routine.h"

namespace Belvox {

// Hands over what has come for the game, one thing a frame, so that a burst of news costs no frame.
class PusherEventDispatcher : public Engine::Object {
 public:
  void AddEvent(Engine::Callback<void()> action);
  void Clear() { _actions.clear(); }

 private:
  Engine::Routine HandOver();

  std::deque<Engine::Callback<void()>> _actions;
  Engine::RoutineHandle _handOver;
};

}  // namespace Belvox
