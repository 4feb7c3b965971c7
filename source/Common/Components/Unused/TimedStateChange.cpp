/*
 * Counts frame time towards a change of the UI state. Both lifecycle handlers go through StartOn,
 * which lets just the configured trigger start the count; HandleFrame adds up the time and fires.
 */
#include "source/Common/Components/Unused/TimedStateChange.h"

#include "engine/core/Time.h"
#include "framework/UI/UIManager.h"

namespace Quib {

DESCRIBE(TimedStateChange, Engine::Component, _state, _waitTime, _triggerOn);
DESCRIBE(StateMultitouchControl, Engine::Component);

void TimedStateChange::HandleEnable() { StartOn(ETrigger::Enabled); }

void TimedStateChange::HandleSceneStart() { StartOn(ETrigger::Start); }

void TimedStateChange::StartOn(ETrigger trigger) {
  if (trigger != _triggerOn) return;
  // A new start discards the time counted so far.
  _elapsedTime = 0;
  _running = true;
}

void TimedStateChange::HandleFrame() {
  if (!_running) return;
  _elapsedTime += Engine::Time::Delta();
  if (_elapsedTime <= _waitTime) return;
  // One start causes one change; without this it would be repeated in each frame.
  _running = false;
  Morvent::UIManager::Instance().ChangeState(_state);
}

}  // namespace Quib
