// The features that are available to a player, and which of them are unlocked.
namespace * quib.protocol.feature_switches

include "game_features.thrift"

// Contains the feature to which a switch belongs.
struct TGameFeature {
  1: optional game_features.TAllianceFeature allianceFeature
  2: optional game_features.TArenaFeature arenaFeature
  3: optional game_features.TBankFeature bankFeature
  4: optional game_features.TZaphBattleFeature zaphBattleFeature
  5: optional game_features.TCoreCampaignFeature coreCampaignFeature
  6: optional game_features.TCompetitivePlayFeature competitivePlayFeature
  8: optional game_features.TLeaderboardFeature leaderboardFeature
  9: optional game_features.TSoloCrateFeature soloCrateFeature
  10: optional game_features.TAllianceWarsFeature allianceWarsFeature
  11: optional game_features.TStatBoostFeature statBoostFeature
  12: optional game_features.TStatBoostFeatureV2 statBoostFeatureV2
  13: optional game_features.TAdvancedTuneUpsFeature advancedTuneUpsFeature
  14: optional game_features.TPromotionFeature promotionFeature
  15: optional game_features.TGiftGrabFeature giftGrabFeature
  16: optional game_features.TGadgetsFeature gadgetsFeature
  17: optional game_features.TTeamsFeature teamsFeature
  18: optional game_features.TZaphAllianceFeature zaphAllianceFeature
  19: optional game_features.TIdleMissionFeature idleMissionFeature
}

struct TListPlayerFeaturesResponse {
  // Value: unlocked; stored as a list of pairs, in which equal keys are kept.
  1: optional map<TGameFeature, bool> featureMap
}
