#include "source/Features/BattleView/BusyState.h"

#include "framework/Frames/EventProxy.h"

namespace Quib {

Held BusyState::Begin() {
  if (Held shared = _holds.lock()) return shared;
  const Engine::Callback<void()> end = Engine::Bind(this, [this] {
    Morvent::EventProxy::StopCoroutine(_telling);  // an earlier hold's: a whole frame must pass since this one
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
