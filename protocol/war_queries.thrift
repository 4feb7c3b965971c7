// Requests for the state of an alliance war and for its rewards.
namespace * quib.protocol.war_queries

include "item_drops.thrift"
include "war_state.thrift"

struct TAllianceWarStateRequestEntry {
  1: optional string identifier  // the war event
  // The ids of the alliances whose maps are requested: the player's own. During an invasion, the server must also send
  // the opponent's map; otherwise no one can attack.
  2: optional list<string> alliancesWarMaps
}

struct TGetAllianceWarStateRequest {
  1: optional list<TAllianceWarStateRequestEntry> events
}

struct TAllianceWarStateEntry {
  1: optional string identifier
  2: optional war_state.TWarGroupState warGroup
}

struct TGetAllianceWarStateResponse {
  1: optional list<TAllianceWarStateEntry> events
}

struct TGetAllianceWarPlayerStateRequest {
  1: optional string groupId
  2: optional string eventId
}

struct TGetAllianceWarNodeStateRequest {
  1: optional string allianceId
  2: optional string groupId
  3: optional string nodeId
}

struct TAllianceWarClaimRequest {
  1: optional string eventId
  2: optional string warGroupId
}

struct TAllianceWarClaimResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}
