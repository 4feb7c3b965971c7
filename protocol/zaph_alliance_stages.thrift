// The boss stages that the members of an alliance fight in a Zaph event.
namespace * quib.protocol.zaph_alliance_stages

include "arena_scoring.thrift"
include "assets.thrift"
include "crates.thrift"
include "zaph_stages.thrift"

// The caps apply to the player's characters; a value below 1 means no cap.
struct TZaphAllianceStageConfig {
  1: optional string id
  2: optional string name
  3: optional string region
  4: optional list<string> injectedSkills  // given to the player's team
  5: optional map<assets.TEAssetType, string> assetMap
  // By role: "TITLE", "ZAPH_STAGE_SUBTITLE", "ZAPH_STAGE_DIFFICULTY",
  // "ZAPH_RECOMMENDED_CHARACTER_DESCRIPTION".
  6: optional map<string, string> localizationKeyMap
  7: optional crates.TBrawlCharacterRestrictions characterRestrictionConfig
  8: optional list<zaph_stages.TRiggedStageDefender> riggedStageDefenderList  // each character once
  9: optional bool isInsaneDifficulty
  10: optional list<zaph_stages.TZaphStageInfo> infoEntries
  11: optional i32 maxLevel
  12: optional i32 maxEvolution
  13: optional i32 maxQuality
  14: optional i32 maxPromotion
  15: optional i32 powerOverride  // shown as the enemies' power; below 1: their sum
  16: optional map<i32, i32> maxBoostsMap  // keys: types of stat boost; values in ten-thousandths
  17: optional i32 gameEnergyCost
  18: optional string firstTimeReward  // hash of the reward
  19: optional string subsequentReward  // hash of the reward
  20: optional i32 difficulty  // order of the stages: each opens when the previous one has been defeated
  21: optional list<arena_scoring.TScoringRule> scoringRules
  22: optional list<string> bossHpColors  // one colour per health bar, the lowest bar first
}

struct TZaphAllianceStageStatus {
  1: optional i64 highestScore
  2: optional bool isBeaten
}

struct TGetZaphAllianceStagesRequest {
  1: optional list<string> eventIds
}

struct TGetZaphAllianceStagesResponse {
  1: optional map<string, list<TZaphAllianceStageConfig>> stagesConfigPerEvent  // by event id
  // By event id and stage id; a missing stage hasn't been defeated.
  2: optional map<string, map<string, TZaphAllianceStageStatus>> stagesStatusPerEvent
}
