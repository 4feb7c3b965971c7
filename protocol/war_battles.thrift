// Attacks on the nodes of an enemy alliance, and the log of a war's events.
namespace * quib.protocol.war_battles

include "war_state.thrift"

struct TAllianceWarStartNodeAttackRequest {
  1: optional string eventId
  2: optional string warGroupId
  3: optional string nodeId
  5: optional list<string> attackTeam  // characters
}

// Part of the response that finishes the battle.
struct TAllianceWarEndNodeAttackResponse {
  1: optional war_state.TWarNodeState updatedNode
  2: optional i32 playerScore
}

struct TAllianceWarLogRequest {
  1: optional string warGroupId
  2: optional i32 invasion  // the current phase, numbered as in AllianceWarConfig
  3: optional i64 olderThan  // date of the last entry we have; the largest i64 for the newest page
  4: optional bool sendActions
}

// Types: 0 node unlocked, 1 assigned, 2 cleared, 3 attack started, 4 finished, 5 node exhausted, 6 donation, 7
// milestone.
struct TWarLog {
  1: optional string warGroupId
  2: optional i32 invasion
  3: optional i64 date  // server time in milliseconds
  4: optional string allianceId  // the node's owner
  5: optional string playerId
  6: optional string nodeId
  7: optional i32 logType  // see the types above
  9: optional string historyFile
  10: optional string officerId  // the player who unlocked or cleared the node
  11: optional i32 donation
  12: optional i32 milestone
  13: optional i32 stars  // the attacker's stars; 0: the defence has won
}

// The action shown in the log: 0 node unlocked, 1 assigned, 2 cleared, 3 ally attacks, 4 ally has won, 5 our defence
// lost, 6 our defence won, 7 our node exhausted, 8 enemy node exhausted, 9 donation, 10 milestone.
struct TAllianceWarAction {
  1: optional i32 actionType
  2: optional map<string, string> localizationMap  // "TITLE"
}

struct TAllianceWarLogResponse {
  1: optional list<TWarLog> warLogs  // newest first
  2: optional i32 nextOffset
  3: optional list<TAllianceWarAction> actions
}
