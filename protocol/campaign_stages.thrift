// The stages of a campaign: defenders, costs, rewards and the rules for the player's team.
namespace * quib.protocol.campaign_stages

include "assets.thrift"
include "battle_modes.thrift"

struct TStageDefender {
  1: optional string characterId
  2: optional i32 level
  3: optional i32 quality
  4: optional i32 evolution
  5: optional string behavior  // the id of the computer player's behaviour
  6: optional map<i32, i32> boostMap  // keys: types of stat boost; values in ten-thousandths
  7: optional i32 promotion
}

// Reserves slots of the player's team for some characters.
struct TCharacterRestriction {
  1: optional string identifier
  2: optional i32 affectedSlots
  3: optional bool mandatory  // no battle before these slots are filled
  4: optional list<string> requiredCharacters  // empty: any character
  5: optional i32 minLevel
  6: optional i32 minTune  // evolution
  7: optional i32 minRank  // quality
  8: optional i32 minPromotion
}

struct TCharacterRestrictionLocalization {
  1: optional string localizationKey
  2: optional list<string> relatedCharacterRestrictionRuleIds
}

struct TStage {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional i32 battleCost  // in the act's energy, also for an automatic win; 0 in daily challenges
  7: optional i32 refreshCost  // in gems, unless refreshScalingCostReference refers to a curve
  8: optional list<TStageDefender> defenders  // each character once
  9: optional string initialRewardReference
  10: optional string subsequentRewardReference
  11: optional i32 startCountToNextStage  // the stars that open the next stage
  12: optional list<string> requiredCharacters  // superseded by characterRestrictionList
  13: optional string relatedRegion
  14: optional string injectedSkill  // given to the player's team
  15: optional i32 allowedCompletionsInPeriod
  16: optional string initialRewardHashReference  // rewards while the stage was never won
  17: optional string subsequentHashReference  // rewards from then on
  18: optional bool isAutoWinEnabled  // for players who have all three stars
  19: optional map<string, string> localizationKeysMap  // by role: "DESCRIPTION"
  20: optional list<TCharacterRestriction> characterRestrictionList
  21: optional string mandatoryLocalization  // describes the restrictions as a whole
  22: optional list<TCharacterRestrictionLocalization> characterRestrictionLocalizationList
  23: optional string refreshScalingCostReference
  24: optional list<battle_modes.TPredefinedAttacker> predefinedAttackers
  25: optional battle_modes.TPredefinedStats predefinedStats
}

struct TRefreshScalingCostConfig {
  1: optional string id
  2: optional map<i32, i32> scalingCost  // gems by number of the refresh in the period, from 1
}

struct TListStageResponse {
  1: optional list<TStage> stageList
}
