// Calendars with a reward for each day on which the player logs in.

#include "app/samples/server/LoginCalendars.h"

#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Stores.h"
#include "protocol/error_codes.h"
#include "protocol/player_login_calendar.h"

namespace Quib::Samples {

using namespace Client;

static constexpr int64_t _day = 24 * 60 * 60 * 1000;
// The game waits this long before it offers a day. The server subtracts it, so that the day starts at midnight.
static constexpr int64_t _clientDelay = 3 * 60 * 1000;

struct CalendarStates {  // per player
  int64_t OpenAt = 0;    // the announced time; 0: none
  std::map<std::string, TLoginCalendarState> ByEvent;
};

// Returns the player's state in a calendar. After a missed day the calendar starts again if it is configured so.
static TLoginCalendarState& StateOf(const TLoginCalendarConfigAndState& calendar, ServerCall& call) {
  const int64_t today = call.Today() * _day;
  TLoginCalendarState& state = call.Player().Of<CalendarStates>().ByEvent[calendar.LoginCalendarLiveOpsEventId];
  if (!state.EventId.IsSet()) {
    state.EventId = calendar.LoginCalendarLiveOpsEventId;
    state.LoginCalendarId = calendar.Calendar->Id;
    state.StartDate = today;
    const bool isBought = !calendar.StoreOfferLiveOpsEventId.empty();  // such a calendar has no end
    state.EndDate = isBought ? today : today + 30 * _day;
    state.NextClaimDate = today - _clientDelay;
    state.LastClaimIndex = int16_t(0);
  }
  if (state.NextClaimDate < today - _clientDelay) {
    state.NextClaimDate = today - _clientDelay;
    if (calendar.Calendar->ResetIfNotClaimed) state.LastClaimIndex = int16_t(0);
  }
  return state;
}

static const EventEnds _ends([](ServerCall& call, int64_t by) {
  for (auto& [id, player] : call.World.Players) {
    for (auto& [event, state] : player.Of<CalendarStates>().ByEvent) {
      if (state.EndDate > call.Time) state.EndDate = state.EndDate + by;
    }
  }
});

// Returns all calendars. One that the player has bought moves to the player's own.
static TEvaluateLoginCalendarResponse CalendarsOf(ServerCall& call) {
  auto all = Authored<TEvaluateLoginCalendarResponse>("calendars");
  if (PurchasesOf(call.Player(), "product_club") < 1) return all;
  for (const auto& [key, calendar] : all.CalendarsOnSell) all.Calendars[key] = calendar;
  all.CalendarsOnSell = {};
  return all;
}

static void Evaluate(const TEvaluateLoginCalendarRequest& request, TEvaluateLoginCalendarResponse& response,
                     ServerCall& call) {
  const auto& calendars = call.World.Of<LoginCalendars>();
  int64_t& openAt = call.Player().Of<CalendarStates>().OpenAt;
  if (openAt == 0 && calendars.OpenAfter > 0) openAt = call.Time + calendars.OpenAfter;
  if (!calendars.AreOpen && (openAt == 0 || call.Time < openAt)) {
    response.NextEventStartTime = openAt;
    return;
  }
  response = CalendarsOf(call);
  for (auto& [key, calendar] : response.Calendars) {
    calendar.State = StateOf(calendar, call);
    const auto held = request.Calendars.find(calendar.LoginCalendarLiveOpsEventId);
    if (held != request.Calendars.end() && held->second == calendar.Hash) calendar.Calendar = Nested<TLoginCalendar>();
  }
}
static const Endpoint _evaluate("/loginCalendar/evaluate", &Evaluate);

static void Claim(const TClaimLoginCalendarRequest& request, TClaimLoginCalendarResponse& response, ServerCall& call) {
  for (const auto& [key, calendar] : CalendarsOf(call).Calendars) {
    if (calendar.LoginCalendarLiveOpsEventId != request.EventId) continue;
    TLoginCalendarState& state = StateOf(calendar, call);
    const auto& drops = calendar.Calendar->CalendarDrops;
    const bool hasEnd = state.EndDate != state.StartDate;
    if (hasEnd && state.EndDate <= call.Time) ServerCall::Refuse(TECustomErrorType::LOGIN_CALENDAR_EVENT_EXPIRED);
    const bool isOver = size_t(state.LastClaimIndex) >= drops.size() && !calendar.Calendar->StreakCalendar;
    if (request.ClaimIndex != state.LastClaimIndex + 1 || state.NextClaimDate > call.Time || isOver) {
      ServerCall::Refuse(TECustomErrorType::LOGIN_CALENDAR_FAILED_CLAIM);
    }
    const TItemDrop& drop = *drops[std::min(size_t(state.LastClaimIndex), drops.size() - 1)].ItemDrop;
    Give(call, drop.ItemId, drop.Amount);
    const bool restarts = calendar.Calendar->ResetIfNotClaimed && size_t(request.ClaimIndex) == drops.size();
    state.LastClaimIndex = restarts ? int16_t(0) : int16_t(request.ClaimIndex);
    state.NextClaimDate = state.NextClaimDate + _day;
    response.CalendarState = calendar;
    response.CalendarState->State = state;
    return;
  }
  ServerCall::Refuse(TECustomErrorType::LOGIN_CALENDAR_EVENT_EXPIRED);
}
static const Endpoint _claim("/loginCalendar/claim", &Claim);

void SetDay(ServerCall& call, const std::string& eventId, int32_t claimed) {
  for (const auto& [key, calendar] : CalendarsOf(call).Calendars) {
    if (calendar.LoginCalendarLiveOpsEventId != eventId) continue;
    TLoginCalendarState& state = StateOf(calendar, call);
    state.LastClaimIndex = int16_t(claimed);
    state.NextClaimDate = call.Today() * _day - _clientDelay;
  }
}

}  // namespace Quib::Samples
