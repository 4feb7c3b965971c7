// A running alliance war: the alliances of a group, their maps, the opponents, and the player's actions. A war has
// three invasions, numbered from 1; timestamps are server time in milliseconds.
namespace * quib.protocol.war_state

include "battle_parameters.thrift"
include "player_alliances.thrift"

struct TWarScore {
  1: optional i32 wins
  2: optional i32 stars
  3: optional i64 lastWinTimestamp  // with equal wins the earlier leads
  4: optional i32 totalAttempts
  5: optional i32 successfulDefenses
}

struct TWarNodeState {
  1: optional string defenderId  // the player who placed the teams; empty: undefended
  2: optional list<battle_parameters.TBattleCharacter> defenderTeam  // replaced by defenderTeams
  // A TERoleInAlliance, or 4 for a co-leader; 2 if all members may defend it. If absent, only the leader may.
  3: optional i32 minimumDefenderRoleId
  // Total of all teams. The node falls at hp times allowedDefeats: in an invasion, missing teams count as defeated.
  4: optional i32 numberOfDefeats
  // The current attacker. Must be empty again when a battle has lasted longer than the map's battleTimeoutInMillis, so
  // that a player who never returns doesn't block the node.
  5: optional string attackerId
  6: optional TWarScore score
  7: optional map<i32, list<battle_parameters.TBattleCharacter>> defenderTeams  // by team number, from 1
}

struct TWarMapState {
  1: optional map<string, TWarNodeState> battleNodes (order = "received")  // by node id
  2: optional map<string, i32> attackBuffsCoinDonation  // buff id → war coins
  3: optional map<string, i32> defenseBuffsCoinDonation  // buff id → war coins
}

struct TWarInvasion {
  1: optional i32 invasion
  2: optional string allianceA
  3: optional string allianceB
}

struct TWarCurrentInvasion {
  1: optional i32 invasion
  2: optional string allianceA
  3: optional string allianceB
  4: optional TWarScore scoreA
  5: optional TWarScore scoreB
}

// The player's actions in the current invasion.
struct TWarPlayerInvasion {
  1: optional set<string> alreadyUsedAttackers  // characters
  2: optional map<string, i32> victoriesPerNode
  3: optional map<string, i32> starsPerNode
  4: optional i32 totalAttempts
}

// The player's actions in the whole war.
struct TWarPlayerState {
  1: optional i32 coinsDonated
  2: optional i32 coinsCollected  // the score that counts for milestones
  3: optional i32 assignedNodes
  4: optional TWarScore individualScore
  5: optional set<string> alreadyUsedDefenders  // characters
}

struct TWarGroupState {
  1: optional string identifier
  2: optional list<player_alliances.TPlayerAlliance> alliances
  // By alliance id: the player's own, and the opponent's during an invasion.
  3: optional map<string, TWarMapState> alliancesWarMaps
  4: optional list<TWarInvasion> invasions  // the player's alliance is A in each
  5: optional TWarPlayerState playerState
  6: optional i32 currentState  // the phase, numbered as in AllianceWarConfig
  7: optional TWarCurrentInvasion currentInvasion
  8: optional TWarPlayerInvasion warPlayerInvasion
}
