// The player's inbox. Dates are server time in milliseconds.
namespace * quib.protocol.inbox

include "assets.thrift"
include "item_drops.thrift"
include "player_alliances.thrift"

enum TEInboxMessageStatus {
  UNREAD = 0,
  READ = 1,
  CLAIMED = 2,
  EXPIRED = 3,
}

enum TEAllianceInviteState {
  ACCEPTED = 0,
  REJECTED = 1,
  OPEN = 2,
}

struct TInboxMessageLeaderboardsData {
  1: optional i32 playerPosition
  2: optional string leagueLocKey
  3: optional string leaderboardId  // when it is claimed, the game schedules its reminder of the next payout
}

struct TInboxMessageAllianceInviteData {
  1: optional player_alliances.TPlayerAlliance playerAlliance
  2: optional TEAllianceInviteState allianceInviteState
  3: optional string recruiterName
}

// Set for types of messages that need more than texts; if both are set, the invitation is used.
struct TInboxMessageCustomData {
  1: optional TInboxMessageLeaderboardsData leaderboardsData
  2: optional TInboxMessageAllianceInviteData allianceInviteData
}

struct TInboxMessage {
  1: optional string id
  2: optional i64 receiveDate
  3: optional i64 expireDate  // 0: never
  4: optional TEInboxMessageStatus status
  5: optional list<item_drops.TItemDrop> claimablePrizes
  6: optional string titleLocKey
  7: optional string bodyLocKey
  8: optional map<assets.TEAssetType, string> assetsMap
  9: optional i32 priority  // the highest value comes first
  10: optional string deepLink
  11: optional TInboxMessageCustomData customData
}

struct TGetPlayerInboxResponse {
  1: optional list<TInboxMessage> inboxMessages
}

struct TReadPlayerInboxMessageRequest {
  1: optional string messageId
}

struct TClaimPlayerInboxMessageRequest {
  1: optional string messageId
}

struct TClaimPlayerInboxMessageResponse {
  1: optional list<item_drops.TItemDrop> modifiedItems
}
