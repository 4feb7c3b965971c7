// The stages of Zaph events: the battle, the enemies, the rewards and the texts for the player.
namespace * quib.protocol.zaph_stages

include "assets.thrift"
include "battle_modes.thrift"
include "campaign_stages.thrift"

// Stats of a defender for which a different value can be shown.
enum TERiggedAtribute {
  LEVEL = 0,
  QUALITY = 1,
  EVOLUTION = 2,
  ATTACK = 3,
  DEFENSE = 4,
  SPEED = 5,
  HEALTH = 6,
  POWER = 7,
}

struct TRecommendedCharacter {
  1: optional string characterId
  2: optional bool isBest
}

// An enemy with fixed values.
struct TRiggedStageDefender {
  1: optional string characterId
  2: optional i16 level
  3: optional i16 quality
  4: optional i16 evolution
  5: optional i16 priority
  6: optional map<TERiggedAtribute, i32> displayAttributes  // changes only the displayed values, not the battle
  7: optional bool isBoss
  8: optional string behavior  // the id of the computer player's behaviour
  9: optional i16 promotion
  10: optional map<i32, i32> boostMap  // keys: types of stat boost; values in ten-thousandths
}

struct TBasicStageInfoEntry {
  1: optional string stageInfoDescription
  2: optional i32 priority  // lower first
}

struct TCharacterInfoEntry {
  1: optional string stageInfoDescription
  2: optional i32 priority  // lower first
  3: optional string characterId
  4: optional string characterName
}

struct TSkillInfoEntry {
  1: optional string stageInfoDescription
  2: optional i32 priority  // lower first
  3: optional string skillReference  // the player's team may use this skill in the stage
}

// An entry whose type is determined by the field that is set; a skill takes precedence over a character.
struct TZaphStageInfo {
  1: optional TBasicStageInfoEntry basicInfo
  2: optional TCharacterInfoEntry characterInfo
  3: optional TSkillInfoEntry skillInfo
}

// The caps apply to the player's characters; a value below 1 means no cap.
struct TZaphStage {
  1: optional string id
  2: optional string name
  3: optional battle_modes.TBattleScene battleScene
  4: optional i16 starCountToNextStage
  5: optional string injectedSkill
  6: optional map<assets.TEAssetType, string> assetMap
  7: optional list<campaign_stages.TCharacterRestriction> characterRestrictionList
  8: optional string mandatoryLocalization
  9: optional list<campaign_stages.TCharacterRestrictionLocalization> characterRestrictionLocalizationList
  10: optional list<TRiggedStageDefender> riggedStageDefenderList
  11: optional list<TRecommendedCharacter> recommendedCharacterList
  12: optional map<i16, string> firstTimeRewardPerStarMap  // stars to the hash of the reward
  13: optional map<i16, string> subsequentRewardPerStarMap  // stars to the hash of the reward
  14: optional bool isInsaneDifficulty
  15: optional list<TZaphStageInfo> infoEntries
  16: optional i32 maxLevel
  17: optional i32 maxEvolution
  18: optional i32 maxQuality
  19: optional i32 priority
  // By role: "TITLE", "ZAPH_STAGE_SUBTITLE", "ZAPH_STAGE_DIFFICULTY",
  // "ZAPH_RECOMMENDED_CHARACTER_DESCRIPTION".
  20: optional map<string, string> localizationKeyMap
  21: optional i32 powerOverride  // shown as the enemies' power; below 1: their sum
  22: optional map<i32, i32> maxBoostsMap  // keys: types of stat boost; values in ten-thousandths
  23: optional i32 maxPromotion
}
