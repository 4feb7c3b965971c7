// The player's features, stored as player items.
namespace * quib.protocol.player_features

struct TPlayerCompetitivePlayFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerCompetitivePlayFeatureResponse {
  1: optional list<TPlayerCompetitivePlayFeature> playerCompetitivePlayFeatureList
}

struct TPlayerQuickPlayFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerQuickPlayFeatureResponse {
  1: optional list<TPlayerQuickPlayFeature> playerQuickPlayFeatureList
}

struct TPlayerCoreCampaignFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerCoreCampaignFeatureResponse {
  1: optional list<TPlayerCoreCampaignFeature> playerCoreCampaignFeatureList
}

struct TPlayerLeaderboardFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerLeaderboardFeatureResponse {
  1: optional list<TPlayerLeaderboardFeature> playerLeaderboardFeatureList
}

struct TPlayerZaphBattleFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerZaphBattleFeatureResponse {
  1: optional list<TPlayerZaphBattleFeature> playerZaphBattleFeatureList
}

struct TPlayerCoppaFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerCoppaFeatureResponse {
  1: optional list<TPlayerCoppaFeature> playerCoppaFeatureList
}

struct TPlayerArenaFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TPlayerSoloCrateFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerSoloCrateFeatureResponse {
  1: optional list<TPlayerSoloCrateFeature> playerSoloCrateFeatureList
}

struct TPlayerAllianceFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerAllianceFeatureResponse {
  1: optional list<TPlayerAllianceFeature> playerAllianceFeatureList
}

struct TPlayerBankFeature {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
}

struct TListPlayerBankFeatureResponse {
  1: optional list<TPlayerBankFeature> playerBankFeatureList
}
