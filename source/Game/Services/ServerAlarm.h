#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Services/RepeatedTime.h"

namespace Quib {

// Calls back once when the server's clock has reached a time. The device's clock, rounding and sleep can't make it too
// early, so the server is ready for a request that is sent then.
class ServerAlarm : public Engine::Object {
 public:
  explicit ServerAlarm(Engine::Callback<void()> ring) : _ring(std::move(ring)) {}
  void Set(int64_t serverTime);  // Unix milliseconds; replaces the last time. If past: after a pause (RepeatedTime)
  void Clear();

 private:
  Engine::Routine RingAt(int64_t serverTime);

  Engine::Callback<void()> _ring;
  RepeatedTime _time;
  Engine::RoutineHandle _waiting;
};

}  // namespace Quib
