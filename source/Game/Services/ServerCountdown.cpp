#include "source/Game/Services/ServerCountdown.h"

#include <cmath>

#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void ServerCountdown::Set(int64_t serverTime) {
  Clear();
  _end = serverTime;
  _time.Begin(serverTime);
  Write();
  _counting = Engine::Routines::Start(Count());
}

void ServerCountdown::Clear() {
  _end = 0;
  Engine::Routines::Stop(_counting);
}

float ServerCountdown::SecondsLeft() const {
  return _end == 0 ? 0 : The<GlobalTimeFacade>()->GetDifferenceInSeconds(_end);
}

int32_t ServerCountdown::WholeSecondsLeft() const { return int32_t(std::ceil(SecondsLeft())); }

Engine::Routine ServerCountdown::Count() {
  int32_t shown = WholeSecondsLeft();
  if (shown == 0) co_await Engine::RealSeconds(_time.Pause());
  while (shown > 0) {
    co_await Engine::NextFrame();
    const int32_t now = WholeSecondsLeft();
    if (TimeFormat::FormattedTimeIsDifferent(shown, now)) Write();
    shown = now;
  }
  _time.HandleDue();
  const auto ended = _ended;  // copied, because the callback may set the next time or delete the countdown
  ended();
}

void ServerCountdown::Write() {
  const auto texts = The<LocalizationService>();
  const std::string time = TimeFormat::FormatTime(WholeSecondsLeft(), *texts);
  if (_phraseKey.empty()) {
    _text = time;
    return;
  }
  const std::string phrase = Localized(_phraseKey);
  _text = phrase.find("{0") != std::string::npos ? StringUtils::TryFormat(phrase, time) : phrase + " " + time;
}

}  // namespace Quib
