// The features that a player unlocks in the course of the game. Texts are indexed by role: "TITLE", "DESCRIPTION".
namespace * quib.protocol.game_features

include "assets.thrift"

struct TAllianceFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TListAllianceFeatureResponse {
  1: optional list<TAllianceFeature> allianceFeatureList
}

struct TArenaFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TBankFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TListBankFeatureResponse {
  1: optional list<TBankFeature> bankFeatureList
}

struct TZaphBattleFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TListZaphBattleFeatureResponse {
  1: optional list<TZaphBattleFeature> zaphBattleFeatureList
}

struct TCoreCampaignFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional string coreCampaignIdentifier
  7: optional map<string, string> localizationKeysMap
}

struct TCompetitivePlayFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TListCompetitivePlayFeatureResponse {
  1: optional list<TCompetitivePlayFeature> competitivePlayFeatureList
}

struct TLeaderboardFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TListLeaderboardFeatureResponse {
  1: optional list<TLeaderboardFeature> leaderboardFeatureList
}

struct TSoloCrateFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TListSoloCrateFeatureResponse {
  1: optional list<TSoloCrateFeature> soloCrateFeatureList
}

struct TAllianceWarsFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TStatBoostFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TStatBoostFeatureV2 {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TAdvancedTuneUpsFeature {
  1: optional string id
  2: optional string name
  3: optional map<assets.TEAssetType, string> assetsMap
  4: optional map<string, string> localizationKeysMap
}

struct TPromotionFeature {
  1: optional string id
  2: optional string name
  3: optional map<assets.TEAssetType, string> assetsMap
  4: optional map<string, string> localizationKeysMap
}

struct TGiftGrabFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TGadgetsFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TTeamsFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TZaphAllianceFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}

struct TIdleMissionFeature {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap
}
