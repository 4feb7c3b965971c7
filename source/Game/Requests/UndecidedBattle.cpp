#include "source/Game/Requests/UndecidedBattle.h"

#include "engine/core/Time.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

static const QuibSceneManager::ResetStep _restart(9, [] { UndecidedBattle::Instance().HandleRestart(); });

void UndecidedBattle::HandleFailure(const Client::Request& call) {
  static constexpr double mostCounted = 40;  // seconds
  const double now = Engine::Time::Real(), pause = now - std::exchange(_lastFailureAt, now);
  // Only this much of a longer pause counts: the player was away or offline, or an attempt got no response.
  if (pause > mostCounted) _failsSince += pause - mostCounted;
  if (!call.Rules.IsBattleCritical || _failing == Engine::Ref(call)) return;
  _failing = call;
  _failsSince = now;
}

void UndecidedBattle::RestartRetries() {
  _failing = _resultCall;
  _failsSince = _lastFailureAt = Engine::Time::Real();
}

bool UndecidedBattle::IsStillRetried() const { return _failing && Engine::Time::Real() - _failsSince < 60; }

bool UndecidedBattle::IsFighting() const {
  if (_resultCall) return _failing != _resultCall || IsStillRetried();
  return UIManagerUtils::IsAtUIState(UIStateConstants::VADOV) &&
         !UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01);  // while loading, the battle hasn't begun yet
}

}  // namespace Quib
