// Playing a campaign stage: start, finish, win without a battle, refresh.
namespace * quib.protocol.campaign_operations

include "battle_results.thrift"
include "campaign_progress.thrift"
include "item_drops.thrift"
include "matchmaking.thrift"

struct TStartStageRequest {
  1: optional string campaignId
  2: optional string actId
  3: optional string stageId
  4: optional string chapterId
  5: optional list<string> attackers  // characters in slot order without empty slots, including lent ones
}

struct TStartStageResponse {
  1: optional i32 seed
}

struct TFinishStageRequest {
  1: optional string campaignId
  2: optional string chapterId
  3: optional string actId
  4: optional string stageId
  5: optional bool won
  6: optional i32 starCount
  7: optional list<string> attackers
  8: optional list<matchmaking.TMatchmakingDefender> defenders
  9: optional map<string, i32> attackerCharactersPower  // by character
  10: optional map<string, i32> defenderCharactersPower  // by character
  11: optional list<battle_results.TBattleInput> battleInputs
}

struct TFinishStageResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}

struct TAutoWinRequest {
  1: optional string campaignId
  2: optional string chapterId
  3: optional string actId
  4: optional string stageId
  5: optional i16 winMultiplier = 1  // wins to grant at once
}

struct TAutoWinResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
  2: optional campaign_progress.TStageInfo updatedStageInfo
}

// Buys back the completions of a stage for this period.
struct TRefreshStageRequest {
  1: optional string campaignId
  2: optional string actId
  3: optional string stageId
}
