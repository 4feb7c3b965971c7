#pragma once

#include "engine/core/Routine.h"

namespace Quib {

// Limits how often a function is called: the first request calls it at once. Later ones within that number of seconds
// are combined into one call at their end.
//   ThrottledCall _reading{2, Engine::Bind<&WarLog::Read>(this)};
//   _reading.Request();
class ThrottledCall : public Engine::Object {
 public:
  ThrottledCall(float seconds, Engine::Callback<void()> call) : _seconds(seconds), _call(std::move(call)) {}

  void Request() {
    _isRequested = true;
    if (!_isQuiet) return;
    _isQuiet = false;
    Engine::Routines::Start(RunPending());
  }

 private:
  Engine::Routine RunPending() {
    while (std::exchange(_isRequested, false)) {
      Engine::FrameClock::Guard("A throttled call failed", [this] { _call(); });  // the next call may succeed
      co_await Engine::RealSeconds(_seconds);
    }
    _isQuiet = true;
  }

  const float _seconds;
  const Engine::Callback<void()> _call;
  bool _isQuiet = true, _isRequested = false;
};

}  // namespace Quib
