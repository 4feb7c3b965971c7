// The reply to a finished battle, whatever its mode.
namespace * quib.protocol.battle_finish

include "arena_battles.thrift"
include "campaign_operations.thrift"
include "raid_operations.thrift"
include "tower_operations.thrift"
include "war_battles.thrift"
include "zaph_battles.thrift"
include "zaph_bosses.thrift"

// Only the member of the battle's mode is set.
struct TBattleData {
  1: optional raid_operations.TEndRaidResponse endRaidResponse  // raids and revenges
  2: optional arena_battles.TFinishArenaBattleResponse finishArenaBattleResponse
  3: optional campaign_operations.TFinishStageResponse finishStageResponse
  4: optional zaph_battles.TFinishZaphStageResponse finishZaphResponse
  5: optional war_battles.TAllianceWarEndNodeAttackResponse allianceWarEndNodeAttackResponse
  6: optional tower_operations.TEnduranceTowerFinishBattleResponse enduranceTowerFinishBattleResponse
  7: optional zaph_bosses.TFinishZaphAllianceStageResponse zaphAllianceStageResponse  // not read: finishZaphResponse is
}

struct TBattleResume {
  1: optional i32 stars
  2: optional TBattleData battleData
}
