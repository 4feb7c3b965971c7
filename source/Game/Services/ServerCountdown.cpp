#include "source/Game/Services/ServerCountdown.h"

#include <cmath>

#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Game/Services/Collaborator.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

void ServerCountdown::Set(int64_t serverTime) {
  Clear();
  _end = serverTime;
  Write();
  _counting = Engine::Routines::Start(Count());
}

void ServerCountdown::Clear() { Engine::Routines::Stop(_counting); }

float ServerCountdown::SecondsLeft() const { return The<GlobalTimeFacade>()->GetDifferenceInSeconds(_end); }

Engine::Routine ServerCountdown::Count() {
  if (SecondsLeft() <= 0) co_await Engine::RealSeconds(1);
  auto shown = int32_t(std::ceil(SecondsLeft()));
  while (SecondsLeft() > 0) {
    co_await Engine::NextFrame();
    const auto now = int32_t(std::ceil(SecondsLeft()));
    if (TimeFormat::FormattedTimeIsDifferent(shown, now)) Write();
    shown = now;
  }
  const auto ended = _ended;  // it may be the end of the countdown, too
  ended();
}

void ServerCountdown::Write() {
  const auto texts = The<LocalizationService>();
  const std::string time = TimeFormat::FormatTime(int32_t(std::ceil(SecondsLeft())), *texts);
  _text = _phrase.empty() ? time : StringUtils::TryFormat(texts->Localize(_phrase), time);
}

}  // namespace Quib
