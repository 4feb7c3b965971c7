// Joining and leaving alliances, join requests, and what members may do to each other.
// An allianceId is that of TPlayerAlliance.
namespace * quib.protocol.alliance_membership

include "player_alliances.thrift"

// The relation of the requesting player to an alliance whose profile is open.
enum TEJoinRequestState {
  NONE = 0,
  PENDING = 1,
  CAN_REQUEST = 2,
  MEMBER = 3,
}

struct TJoinAllianceRequest {
  2: optional string allianceId
}

struct TJoinAllianceResponse {
  1: optional player_alliances.TPlayerAlliance playerAlliance
}

struct TSwitchAllianceRequest {
  1: optional string allianceId
}

struct TSwitchAllianceResponse {
  1: optional player_alliances.TPlayerAlliance playerAlliance
}

struct TAskToJoinRequest {
  1: optional string allianceId
  2: optional string message
}

struct TCancelAskToJoinRequest {
  1: optional string allianceId
}

struct TJoinRequest {
  1: optional string playerName
  2: optional string playerTitle
  3: optional i32 playerLevel
  4: optional i32 playerTrophies
  5: optional string message
  6: optional string playerId
  7: optional i64 createdOn  // server time in milliseconds
}

struct TListJoinRequestsRequest {
  1: optional i32 page  // from 0
}

struct TListJoinRequestsResponse {
  1: optional list<TJoinRequest> joinRequests
  2: optional i32 remainingPages
  3: optional i32 totalRequests
}

struct TAcceptJoinRequest {
  1: optional string requesterPlayerId
}

struct TAcceptJoinResponse {
  1: optional i32 numberOfPlayersInAlliance
}

struct TDeclineJoinRequest {
  1: optional string requesterPlayerId
}

struct TPromoteMemberRequest {
  1: optional string playerId
}

struct TDemoteMemberRequest {
  1: optional string playerId
}

struct TKickMemberAllianceRequest {
  2: optional string memberToKickId
}

struct TGetAllianceProfileRequest {
  1: optional string allianceId
}

// This response also tells players that they are no longer members: by requestState or, if that is missing or NONE, by
// a list of members that has the length of numberOfPlayers and doesn't contain them. ERROR_ALLIANCE_UNAVAILABLE means
// the same: the alliance doesn't exist. It isn't a temporary error.
struct TGetAllianceProfileResponse {
  1: optional player_alliances.TPlayerAlliance sharedAlliance  // must contain at least the leader
  2: optional TEJoinRequestState requestState
  3: optional i32 numberOfPlayers
}
