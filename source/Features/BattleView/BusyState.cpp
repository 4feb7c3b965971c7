#include "source/Features/BattleView/BusyState.h"

#include "framework/Frames/EventProxy.h"

namespace Quib {

Held BusyState::Begin() {
  if (Held shared = _holds.lock()) return shared;
  const Engine::Callback<void()> end = Engine::Bind(this, [this] {
    Morvent::EventProxy::StopCoroutine(_telling);  // started by an earlier hold; restarts the wait of one frame
    _telling = Morvent::EventProxy::StartCoroutine(TellIdle());
  });
  Held first = std::make_shared<Engine::Finally>(end);
  _holds = first;
  return first;
}

Engine::Routine BusyState::TellIdle() {
  co_await Engine::NextFrame();
  if (!IsBusy()) OnIdle.Raise();
}

}  // namespace Quib
