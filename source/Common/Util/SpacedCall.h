#pragma once

#include "engine/core/Routine.h"

namespace Quib {

// Limits how often a function is called: the first request calls it at once. Later ones within that number of seconds
// are combined into one call at their end.
//   SpacedCall _reading{2, Engine::Bind<&WarLog::Read>(this)};
//   _reading.Ask();
class SpacedCall : public Engine::Object {
 public:
  SpacedCall(float seconds, Engine::Callback<void()> call) : _seconds(seconds), _call(std::move(call)) {}

  void Ask() {
    _isAsked = true;
    if (!_isQuiet) return;
    _isQuiet = false;
    Engine::Routines::Start(Answer());
  }

 private:
  Engine::Routine Answer() {
    while (std::exchange(_isAsked, false)) {
      Engine::FrameClock::Guard("A spaced call failed", [this] { _call(); });  // the next call may succeed
      co_await Engine::RealSeconds(_seconds);
    }
    _isQuiet = true;
  }

  const float _seconds;
  const Engine::Callback<void()> _call;
  bool _isQuiet = true, _isAsked = false;
};

}  // namespace Quib
