// The player's login calendars, the progress in each, and the request to claim a day. Dates are in milliseconds.
namespace * quib.protocol.player_login_calendar

include "login_calendar.thrift"

struct TLoginCalendarState {
  1: optional string eventId
  2: optional string loginCalendarId
  3: optional i64 startDate
  4: optional i64 endDate  // equal to the start: no end
  5: optional i64 nextClaimDate  // the client waits three minutes longer
  6: optional i16 lastClaimIndex  // days claimed
  7: optional i32 streak
}

struct TLoginCalendarConfigAndState {
  1: optional TLoginCalendarState state  // absent: for sale, but not bought yet
  2: optional login_calendar.TLoginCalendar calendar  // absent: unchanged
  3: optional i32 priority  // higher first
  4: optional string hash  // of the configuration
  5: optional string storeOfferLiveOpsEventId  // the store product that contains it; absent: unchanged
  6: optional string loginCalendarLiveOpsEventId
}

struct TEvaluateLoginCalendarRequest {
  1: optional map<string, string> calendars  // live-ops event id to the configuration hash held
}

// A calendar that is in neither map no longer exists. The keys of the maps identify the player's calendars.
struct TEvaluateLoginCalendarResponse {
  1: optional map<string, TLoginCalendarConfigAndState> calendars
  2: optional map<string, TLoginCalendarConfigAndState> calendarsOnSell
  3: optional i64 nextEventStartTime  // 0: never
}

struct TClaimLoginCalendarRequest {
  1: optional string eventId  // the calendar's live-ops event
  2: optional i16 claimIndex  // day, from 1
}

struct TClaimLoginCalendarResponse {
  1: optional TLoginCalendarConfigAndState calendarState
}
