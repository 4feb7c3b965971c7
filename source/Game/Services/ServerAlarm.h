#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Services/RepeatedTime.h"

namespace Quib {

// Rings once when the server's clock has reached a time. Neither the device's clock nor rounding nor sleep can make it
// ring too early, so the server already has what it is asked for then.
class ServerAlarm : public Engine::Object {
 public:
  explicit ServerAlarm(Engine::Callback<void()> ring) : _ring(std::move(ring)) {}
  void Set(int64_t serverTime);  // Unix milliseconds, in place of the last one; past: after a pause (RepeatedTime)
  void Clear();

 private:
  Engine::Routine RingAt(int64_t serverTime);

  Engine::Callback<void()> _ring;
  RepeatedTime _time;
  Engine::RoutineHandle _waiting;
};

}  // namespace Quib
