/*
 * Counts down a remaining time and shows it as a localized text, through a binding, a callback or
 * both. SetRemainingTime sets the time and the delay until the next tick, and Start lets the timer
 * run. At each tick OnTimerUpdated subtracts the elapsed seconds, refreshes the text, and then
 * either plans the next tick or stops and calls the end callback. Both callbacks may release or
 * dispose of the clock, so the code around them must not rely on it still being in use.
 */
#include "source/Common/Util/AutomaticClockHelper.h"

#include <algorithm>
#include <cmath>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"

namespace Quib {

AutomaticClockHelper::AutomaticClockHelper(PropertyBinding<std::string>& binding, Callback onTimerEnded,
                                           std::string additionalText)
    : AutomaticClockHelper(&binding, {}, std::move(onTimerEnded), std::move(additionalText)) {}

AutomaticClockHelper::AutomaticClockHelper(TextCallback onUpdateCallback, Callback onTimerEnded,
                                           std::string additionalText)
    : AutomaticClockHelper(nullptr, std::move(onUpdateCallback), std::move(onTimerEnded), std::move(additionalText)) {}

AutomaticClockHelper::AutomaticClockHelper(PropertyBinding<std::string>* binding, TextCallback onUpdateCallback,
                                           Callback onTimerEnded, std::string additionalText)
    : _binding(binding),
      _onUpdateCallback(std::move(onUpdateCallback)),
      _onTimerEnded(std::move(onTimerEnded)),
      _additionalText(std::move(additionalText)),
      _localizationService(Glidan::ServiceFactory::Instance().Resolve<LocalizationService>()),
      _timedExecution(TimedExecution::Create(
          TimedExecution::DeltaCallback(Engine::Bind<&AutomaticClockHelper::OnTimerUpdated>(this)))) {}

// The timer's callback is bound to this object, so the timer has to be cleared before the object
// goes.
AutomaticClockHelper::~AutomaticClockHelper() { TimedExecution::Clear(_timedExecution); }

void AutomaticClockHelper::Dispose() { TimedExecution::Clear(_timedExecution); }

void AutomaticClockHelper::Clear(std::shared_ptr<AutomaticClockHelper>& instance) {
  // The variable is emptied first, so code that runs during Dispose already finds no clock in it.
  if (auto clock = std::exchange(instance, nullptr)) clock->Dispose();
}

void AutomaticClockHelper::SetRemainingTime(float seconds) {
  if (!_timedExecution) return;
  _totalTimeInSeconds = seconds;
  _timedExecution->SetDelay(TimeFormat::GetRelevantTimeToUpdate(seconds));
  UpdateText();
}

void AutomaticClockHelper::Start(bool callOnTimerEndedIfTimerAlreadyEnded) {
  // The time is 0 until SetRemainingTime is called, so a Start before that runs no timer and at
  // most calls the end callback.
  if (_totalTimeInSeconds > 0) {
    if (_timedExecution) _timedExecution->Start();
  } else if (callOnTimerEndedIfTimerAlreadyEnded) {
    End();
  }
}

void AutomaticClockHelper::Stop() {
  if (_timedExecution) _timedExecution->Stop();
}

void AutomaticClockHelper::Restart(float seconds, bool callOnTimerEndedIfTimerAlreadyEnded) {
  Stop();
  // This must come before Start, which looks at the new time to choose between running and ending.
  SetRemainingTime(seconds);
  Start(callOnTimerEndedIfTimerAlreadyEnded);
}

void AutomaticClockHelper::UpdateText() {
  const auto self = weak_from_this().lock();  // whoever shows the text may let go of the clock
  // Rounded up, so 0.2 seconds show as 1, and 0 appears only when the time is over. The clamp
  // turns -1.5 into 0 and keeps huge values within int32_t.
  const auto seconds = int32_t(std::clamp(std::ceil(_totalTimeInSeconds), 0.0f, 2e9f));
  std::string text = TimeFormat::FormatTime(seconds, *_localizationService);
  if (!_additionalText.empty()) text = StringUtils::TryFormat(_additionalText, text);
  if (_binding) *_binding = text;
  _onUpdateCallback(text);
}

void AutomaticClockHelper::OnTimerUpdated(float elapsedSeconds) {
  const auto self = weak_from_this().lock();
  _totalTimeInSeconds -= elapsedSeconds;
  UpdateText();
  // The text callback may have disposed of the clock.
  if (!_timedExecution) return;
  if (_totalTimeInSeconds > 0) {
    _timedExecution->SetDelay(TimeFormat::GetRelevantTimeToUpdate(_totalTimeInSeconds));
  } else {
    // Stopped before End, so that an end callback that calls Restart doesn't have its new
    // countdown stopped here.
    _timedExecution->Stop();
    End();
  }
}

void AutomaticClockHelper::End() const {
  const Callback ended = _onTimerEnded;  // it may be the end of the clock, too
  ended();
}

}  // namespace Quib
