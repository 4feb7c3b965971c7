#include "source/Features/BattleView/BusyState.h"

#include "framework/Frames/EventProxy.h"

namespace Quib {

SharedGuard BusyState::Begin() {
  if (SharedGuard shared = _holds.lock()) return shared;
  const Engine::Callback<void()> end = Engine::Bind(this, [this] {
    Morvent::EventProxy::StopCoroutine(_notifyRoutine);  // started by an earlier hold; restarts the wait of one frame
    _notifyRoutine = Morvent::EventProxy::StartCoroutine(NotifyIdle());
  });
  SharedGuard first = std::make_shared<Engine::Finally>(end);
  _holds = first;
  return first;
}

Engine::Routine BusyState::NotifyIdle() {
  co_await Engine::NextFrame();
  if (!IsBusy()) OnIdle.Raise();
}

}  // namespace Quib
