#include "source/Game/Realtime/PusherEventDispatcher.h"

namespace Belvox {

void PusherEventDispatcher::AddEvent(Engine::Callback<void()> action) {
  _actions.push_back(std::move(action));
  if (!_handOver.IsRunning()) _handOver = Engine::Routines::Start(HandOver());
}

Engine::Routine PusherEventDispatcher::HandOver() {
  while (true) {
    co_await Engine::NextFrame();
    if (_actions.empty()) co_return;
    auto action = std::move(_actions.front());
    _actions.pop_front();
    Engine::FrameClock::Guard("A listener of the realtime service failed", [&] { action(); });
  }
}

}  // namespace Belvox
