#pragma once

#include <deque>

#include "engine/core/Routine.h"

namespace Belvox {

// Passes incoming events on to the game, one in each frame, so that many events at once don't cause a slow frame.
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
