#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Services/RepeatedTime.h"

namespace Quib {

// Rings once when the server's clock has reached a time. No device clock, rounding or sleep of the phone can make it ring
// too early, so whoever asks the server then is answered with what he waits for.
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
