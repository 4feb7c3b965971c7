// Events in which the members of an alliance check in every day.
namespace * quib.protocol.alliance_check_in

include "live_ops_alliance.thrift"

enum TEAllianceCheckInActionState {
  UNAVAILABLE = 0,
  AVAILABLE = 1,
  DONE = 2,
}

// One check-in of a member on one day.
struct TAllianceCheckInPlayerCheckIn {
  1: optional string playerId
  2: optional bool hasCheckedIn
  3: optional i32 checkInDaysInARow
}

struct TAllianceCheckInEventState {
  1: optional string eventId
  2: optional list<TAllianceCheckInPlayerCheckIn> checkInPlayersYesterday  // absent on the first day
  3: optional list<TAllianceCheckInPlayerCheckIn> checkInPlayersToday
  4: optional TEAllianceCheckInActionState claimState
  5: optional TEAllianceCheckInActionState checkInState
  6: optional i64 nextClaimTimestamp  // server time in milliseconds
  7: optional bool isLastDay
}

struct TAllianceCheckInEventAndState {
  1: optional live_ops_alliance.TAllianceCheckInLiveOpsEvent eventConfig
  2: optional TAllianceCheckInEventState eventState
}

struct TListAllianceCheckInEventAndState {
  1: optional list<TAllianceCheckInEventAndState> events
}

struct TListAllianceCheckInEventAndStateRequest {
}

struct TAllianceCheckInEventStateRequest {
  1: optional string eventId
}

struct TAllianceCheckInClaimAndCheckInRequest {
  1: optional string eventId
}

struct TAllianceCheckInClaimAndCheckIn {
  1: optional TAllianceCheckInEventState state
}
