#include "source/Features/Leaderboards/Events/EventClock.h"

#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

EventClock::EventClock(PropertyBinding<std::string>& text, const Engine::Callback<void()>& ended)
    : _text(text),
      _running(text, ended, "leaderboard_panel_event_ends_timer"),
      _waiting(text, ended, "leaderboard_panel_claim_expires_timer") {}

int64_t EventClock::EndOfState(EventLeaderboardInfo& event) {
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const float seconds = event.GetRemainingTimeAndRefreshState(now);
  return seconds > 0 ? now + int64_t(double(seconds) * 1000) : 0;
}

bool EventClock::Show(EventLeaderboardInfo& event) {
  Clear();
  const int64_t end = EndOfState(event);
  if (end == 0) return false;
  (event.State == EEventLeaderboardState::Started ? _running : _waiting).Set(end);
  return true;
}

void EventClock::Clear() {
  _running.Clear();
  _waiting.Clear();
  _text = "";
}

}  // namespace Quib
