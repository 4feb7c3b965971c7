// Everything that a player owns: one list for each type of item.
namespace * quib.protocol.player_models

include "character_tags.thrift"
include "competitive_play.thrift"
include "deliveries.thrift"
include "gacha.thrift"
include "goals.thrift"
include "player_alliances.thrift"
include "player_characters.thrift"
include "player_features.thrift"
include "player_items.thrift"
include "player_live_ops.thrift"
include "player_skins.thrift"
include "player_store.thrift"
include "prices.thrift"
include "profile_requests.thrift"
include "raids.thrift"
include "scheduled_rewards.thrift"
include "tutorial.thrift"

// Contains a player's whole inventory, the requested items, or the items changed by a call.
struct TListPlayerModelsResponse {
  1: optional player_items.TListPlayerBankResponse playerBankListResponse
  2: optional player_items.TListPlayerHouseResponse playerHouseListResponse
  3: optional player_characters.TListPlayerCharacterResponse playerCharacterListResponse
  4: optional player_items.TListPlayerPotionResponse playerPotionListResponse
  5: optional player_items.TListPlayerCurrencyResponse playerCurrencyListResponse
  6: optional player_items.TListPlayerCharacterPieceResponse playerCharacterPieceListResponse
  7: optional player_items.TListPlayerMaterialResponse playerMaterialListResponse
  8: optional player_items.TListPlayerTokenResponse playerTokenListResponse
  9: optional player_skins.TListPlayerRegionResponse playerRegionListResponse
  10: optional player_skins.TListPlayerSkillResponse playerSkillListResponse
  11: optional player_skins.TListPlayerSkinResponse playerSkinListResponse
  12: optional player_items.TListPlayerVanityResponse playerVanityListResponse
  14: optional player_features.TListPlayerLeaderboardFeatureResponse playerLeaderboardFeatureListResponse
  15: optional profile_requests.TListPlayerAccountProgressionResponse playerAccountProgressionListResponse
  16: optional scheduled_rewards.TListScheduledPeriodicRewardResponse scheduledPeriodicRewardListResponse
  17: optional raids.TListPlayerRaidResponse playerRaidListResponse
  18: optional tutorial.TListPlayerTutorialConfigResponse playerTutorialConfigListResponse
  19: optional deliveries.TListPlayerDeliveryAreaResponse playerDeliveryAreaListResponse
  20: optional deliveries.TListPlayerDeliverySlotResponse playerDeliverySlotListResponse
  21: optional goals.TListPlayerGoalResponse playerGoalListResponse
  22: optional prices.TListPlayerCounterPlayerPaymentResponse playerCounterPlayerPaymentListResponse
  23: optional tutorial.TListPlayerTutorialStepResponse playerTutorialStepListResponse
  24: optional competitive_play.TListPlayerQuickPlayBattleResponse playerQuickPlayBattleListResponse
  25: optional player_live_ops.TListPlayerLiveOpsEventResponse playerLiveOpsEventListResponse
  26: optional player_features.TListPlayerAllianceFeatureResponse playerAllianceFeatureListResponse
  27: optional player_alliances.TListPlayerAllianceResponse playerAllianceListResponse
  28: optional profile_requests.TListPlayerSettingsResponse playerSettingsListResponse
  29: optional player_store.TListPlayerStoreResponse playerStoreListResponse
  30: optional player_live_ops.TListPlayerAllianceCrateLiveOpsEventResponse playerAllianceCrateLiveOpsEventListResponse
  31: optional gacha.TListPlayerGachaPrioritizationResponse playerGachaPrioritizationListResponse
  32: optional player_features.TListPlayerCoreCampaignFeatureResponse playerCoreCampaignFeatureListResponse
  33: optional player_features.TListPlayerCompetitivePlayFeatureResponse playerCompetitivePlayFeatureListResponse
  34: optional player_features.TListPlayerQuickPlayFeatureResponse playerQuickPlayFeatureListResponse
  35: optional player_features.TListPlayerBankFeatureResponse playerBankFeatureListResponse
  36: optional player_features.TListPlayerCoppaFeatureResponse playerCoppaFeatureListResponse
  37: optional player_live_ops.TListPlayerCrateInjectionLiveOpsEventResponse playerCrateInjectionLiveOpsEventListResponse
  38: optional player_features.TListPlayerSoloCrateFeatureResponse playerSoloCrateFeatureListResponse
  39: optional profile_requests.TListPlayerTitlesResponse playerTitlesListResponse
  40: optional player_features.TListPlayerZaphBattleFeatureResponse playerZaphBattleFeatureListResponse
  41: optional player_characters.TListPlayerEnergyResponse playerEnergyListResponse
  42: optional character_tags.TListToonTagsLiveOpsResponse playerToonTagsLiveOpsEventListResponse
}

struct TListPlayerModelsRequest {
}

struct TListPlayerModelsByIdsRequest {
  1: optional list<string> playerModelIds  // ids of the player's items, or of catalogue items
}

struct TListPlayerModelsByModelIdsRequest {
  1: optional list<string> modelIds
}

// A text that the client stores with an item. For an alliance's metadata, the item is absent.
struct TUpdatePlayerItemClientDataRequest {
  1: optional string playerItemId
  2: optional string clientData
}

struct TClaimBattleLogRewardRequest {
  1: optional string playerDefenseLogEntryId
}

struct TCleanupResponse {
  1: optional set<string> modifiedItemIds
}

struct TApplyPlayerInventorySnapshotRequest {
  1: optional string snapshotId
}
