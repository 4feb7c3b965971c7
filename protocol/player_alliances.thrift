// An alliance with its members and events, either the player's own or another one.
namespace * quib.protocol.player_alliances

include "assets.thrift"

enum TEAlliancePolicy {
  OPEN = 0,
  INVITE_ONLY = 1,  // players send requests, the alliance decides
}

// The relation of the receiving player to the alliance.
enum TEStateInAlliance {
  NEW = 0,
  JOINED = 1,
  KICKED = 2,
  LEFT = 3,
}

enum TERoleInAlliance {
  LEADER = 0,
  OFFICER = 1,
  MEMBER = 2,
  REQUESTER = 3,
}

// No field uses these numbers.
enum TERoleInAllianceV2 {
  LEADER = 0,
  CO_LEADER = 1,
  OFFICER = 2,
  MEMBER = 3,
}

enum TEAllianceEventType {
  NONE = 0,
  CRATE = 1,
  LEADERBOARD = 2,
}

struct TAlliancePlayer {
  1: optional string id
  2: optional string name
  3: optional i32 level
  4: optional i32 trophies
  5: optional TERoleInAlliance roleDeprecated
  6: optional i64 lastLogin  // server time in milliseconds
  7: optional string activeTitle
  8: optional i64 lastContribution  // in the alliance's last event
  9: optional i64 lastChatActivity
  10: optional i32 role  // a TERoleInAlliance, or 4 for a co-leader
  11: optional bool enlistedOnWar
}

struct TPlayerScore {
  1: optional string name
  2: optional i32 score
  3: optional i32 level
  4: optional string id
}

struct TAllianceEvent {
  1: optional string liveOpsEventIdentifier
  2: optional list<TPlayerScore> playersScore
}

struct TPlayerAlliance {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData  // written by the client: the alliance last acknowledged, empty after leaving
  5: optional string name
  6: optional string description
  7: optional TEAlliancePolicy policy
  8: optional i32 minimunEntryLevel
  9: optional list<TAlliancePlayer> players
  10: optional map<assets.TEAssetType, string> assetsMap
  11: optional string allianceId  // identifies the alliance in requests; id is only that of the player's item
  12: optional string palette  // of the flag
  13: optional string source  // of the flag
  14: optional list<TAllianceEvent> allianceEvents  // members are ranked by the first; a crate event not listed is over
  15: optional i32 playerTrophiesSum
  16: optional TEStateInAlliance state
  17: optional i64 joinedOn
  18: optional string label  // the alliance's tag
  19: optional i32 allianceTimezone
  20: optional TEAllianceEventType lastEventType
  21: optional string lastEventName
  22: optional string lastEventIcon
  23: optional i64 rank
  24: optional i32 requiredTrophies  // to join
  25: optional i32 warTrophies
  26: optional set<string> bannedPlayers
}

// Contains an entry even for a player without an alliance, since the entry is the only way to learn about an accepted
// request. A player who was removed has the state KICKED and no allianceId.
struct TListPlayerAllianceResponse {
  1: optional list<TPlayerAlliance> playerAllianceList
}
