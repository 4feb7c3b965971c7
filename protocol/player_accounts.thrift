// The player's account: name, age and the accepted terms of service.
namespace * quib.protocol.player_accounts

struct TPlayer {
  1: optional string playerName
  2: optional i32 playerRating
  3: optional i8 declaredAge
  4: optional string activeTitle
  5: optional i32 playerTimezone
  6: optional i64 lastTeamUpdatedAt  // server time of the last change to the saved teams
  7: optional string termsOfServiceAcceptedInfo
}

struct TGetPlayerResponse {
  1: optional TPlayer player
}

struct TSetPlayerAgeRequest {
  1: optional i8 declaredAge
}

struct TPlayerNameChangeRequest {
  1: optional string playerName
}

struct TPlayerNameChangeResponse {
  1: optional bool success  // must be sent as false if the name is taken; if absent, it counts as true
  2: optional string playerName
}

// Name changes are counted in periods; a period starts with its first change.
struct TGetPlayerNameStatusResponse {
  1: optional i32 currentChanges  // in this period
  2: optional i64 firstNameChangeTimestamp  // milliseconds; 0: no period is running
}

struct TSetTermsOfServiceAcceptedInfoRequest {
  1: optional string tOSVersion
  2: optional string tOSAcceptedAt  // seconds since 1970 as text, "0" when unknown
}
