// Battles against the bosses of an alliance's Zaph event, and the achievements won in them.
namespace * quib.protocol.zaph_bosses

include "item_drops.thrift"

// A stage on which the player has completed an achievement.
struct TBattleAchievementStatus {
  1: optional string stageId
  2: optional bool claimed
}

struct TZaphAllianceGetPlayerAchievementRequest {
  1: optional string eventId
}

struct TZaphAllianceGetPlayerAchievementResponse {
  1: optional map<string, list<TBattleAchievementStatus>> achievementsStatus  // by achievement id
}

// Claims the achievement for every stage on which it is completed.
struct TZaphAllianceClaimAchievementRequest {
  1: optional string eventId
  2: optional string achievementId
}

struct TZaphAllianceClaimAchievementResponse {
}

struct TZaphAllianceStartBattleRequest {
  1: optional string eventId
  2: optional string stageId
  3: optional list<string> attackers  // character ids in slot order, without empty slots
}

struct TFinishZaphAllianceStageResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}
