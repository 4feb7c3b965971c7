// The game's catalogue: one list for each type of model.
namespace * quib.protocol.game_models

include "account_progress.thrift"
include "alliances.thrift"
include "assets.thrift"
include "battle_modes.thrift"
include "buildings.thrift"
include "campaign_lists.thrift"
include "campaign_stages.thrift"
include "campaigns.thrift"
include "character_recipes.thrift"
include "characters.thrift"
include "chat.thrift"
include "competitive_play.thrift"
include "consumables.thrift"
include "crates.thrift"
include "gacha.thrift"
include "game_features.thrift"
include "home_screen.thrift"
include "item_references.thrift"
include "level_curves.thrift"
include "live_ops_alliance.thrift"
include "live_ops_events.thrift"
include "live_ops_offers.thrift"
include "mission_actions.thrift"
include "notifications.thrift"
include "periodic_rewards.thrift"
include "potion_recipes.thrift"
include "prices.thrift"
include "quests.thrift"
include "raids.thrift"
include "recipes.thrift"
include "rewards.thrift"
include "shared_crates.thrift"
include "store_products.thrift"
include "tutorial_config.thrift"

// The data that are the same for all players. The client downloads them again when their version changes.
struct TListModelsResponse {
  1: optional buildings.TListBankResponse bankListResponse
  2: optional buildings.TListHouseResponse houseListResponse
  3: optional characters.TListCharacterResponse characterListResponse
  4: optional consumables.TListPotionResponse potionListResponse
  5: optional consumables.TListCurrencyResponse currencyListResponse
  6: optional consumables.TListCharacterPieceResponse characterPieceListResponse
  7: optional consumables.TListMaterialResponse materialListResponse
  8: optional consumables.TListTokenResponse tokenListResponse
  9: optional buildings.TListRegionResponse regionListResponse
  11: optional recipes.TListAcquireBuildingRecipeResponse acquireBuildingRecipeListResponse
  12: optional potion_recipes.TListConsumePotionRecipeResponse consumePotionRecipeListResponse
  13: optional character_recipes.TListUnlockCharacterRecipeResponse unlockCharacterRecipeListResponse
  14: optional recipes.TListUpgradeBuildingRecipeResponse upgradeBuildingRecipeListResponse
  15: optional character_recipes.TListUpgradeCharacterLevelRecipeResponse upgradeCharacterLevelRecipeListResponse
  16: optional character_recipes.TListUpgradeCharacterQualityRecipeResponse upgradeCharacterQualityRecipeListResponse
  19: optional mission_actions.TListActionResponse actionListResponse
  20: optional crates.TListCrateResponse crateListResponse
  21: optional account_progress.TListAccountExperienceResponse accountExperienceListResponse
  22: optional account_progress.TListAccountProgressionResponse accountProgressionListResponse
  23: optional recipes.TListOpenCrateRecipeResponse openCrateRecipeListResponse
  24: optional recipes.TListInstantOpenCrateRecipeResponse instantOpenCrateRecipeListResponse
  25: optional recipes.TListUpgradePlayerLevelRecipeResponse upgradePlayerLevelRecipeListResponse
  26: optional gacha.TListGachaResponse gachaListResponse
  29: optional recipes.TListClaimActionRecipeResponse claimActionRecipeListResponse
  30: optional recipes.TListInstantClaimActionRecipeResponse instantClaimActionRecipeListResponse
  31: optional level_curves.TListLevelCurveResponse levelCurveListResponse
  32: optional level_curves.TListRewardedLevelCurveResponse rewardedLevelCurveListResponse
  35: optional periodic_rewards.TListPeriodicRewardTypeResponse periodicRewardTypeListResponse
  36: optional character_recipes.TListUpgradeCharacterEvolutionRecipeResponse upgradeCharacterEvolutionRecipeListResponse
  37: optional recipes.TListOpenGachaRecipeResponse openGachaRecipeListResponse
  39: optional characters.TListCharacterConfigResponse characterConfigListResponse
  40: optional gacha.TListGachaPrioritizationResponse gachaPrioritizationListResponse
  41: optional tutorial_config.TListTutorialConfigResponse tutorialConfigListResponse
  42: optional prices.TListExternalPriceReferencesResponse externalPriceReferencesListResponse
  43: optional store_products.TListConversionProductResponse conversionProductListResponse
  44: optional store_products.TListTransactionProductResponse transactionProductListResponse
  45: optional item_references.TListGenericItemResponse genericItemListResponse
  46: optional raids.TListRaidResponse raidListResponse
  48: optional rewards.TListRewardResponse rewardListResponse
  49: optional competitive_play.TListCompetitivePlayConfigResponse competitivePlayConfigListResponse
  53: optional tutorial_config.TListTutorialStepResponse tutorialStepListResponse
  54: optional live_ops_offers.TListStoreOffersLiveOpsEventResponse storeOffersLiveOpsEventListResponse
  55: optional game_features.TListAllianceFeatureResponse allianceFeatureListResponse
  56: optional alliances.TListAllianceResponse allianceListResponse
  57: optional recipes.TListCreateAllianceRecipeResponse createAllianceRecipeListResponse
  58: optional alliances.TListAllianceConfigResponse allianceConfigListResponse
  59: optional notifications.TListLocalNotificationResponse localNotificationListResponse
  60: optional notifications.TListNotificationContentResponse notificationContentListResponse
  61: optional chat.TListPusherConfigResponse pusherConfigListResponse
  62: optional live_ops_alliance.TListAllianceCrateLiveOpsEventResponse allianceCrateLiveOpsEventListResponse
  63: optional live_ops_offers.TListNewWheelsLiveOpsEventResponse newWheelsLiveOpsEventListResponse
  64: optional battle_modes.TListBattleModesResponse battleModesListResponse
  70: optional game_features.TListCompetitivePlayFeatureResponse competitivePlayFeatureListResponse
  72: optional game_features.TListBankFeatureResponse bankFeatureListResponse
  75: optional assets.TListAssetResponse assetListResponse
  76: optional live_ops_offers.TListMerchandisingLiveOpsEventResponse merchandisingLiveOpsEventListResponse
  78: optional campaigns.TListCampaignV2Response campaignV2ListResponse
  79: optional campaigns.TListChapterResponse chapterListResponse
  80: optional campaigns.TListActResponse actListResponse
  81: optional campaign_stages.TListStageResponse stageListResponse
  82: optional live_ops_events.TListCampaignLiveOpsEventResponse campaignLiveOpsEventListResponse
  83: optional string dataModelVersion
  84: optional live_ops_alliance.TListCrateInjectionLiveOpsEventResponse crateInjectionLiveOpsEventListResponse
  85: optional store_products.TListAdvertisingProductResponse advertisingProductListResponse
  86: optional game_features.TListSoloCrateFeatureResponse soloCrateFeatureListResponse
  87: optional live_ops_offers.TListCarouselBannerLiveOpsEventResponse carouselBannerLiveOpsEventListResponse
  88: optional game_features.TListZaphBattleFeatureResponse zaphBattleFeatureListResponse
  89: optional home_screen.TListLoadingScreensResponse listLoadingScreensResponse
  90: optional quests.TListEventQuestTabsResponse listEventQuestTabsResponse
}

struct TListModelsRequest {
}

struct TListModelsByIdsRequest {
  1: optional list<string> modelIds
}

// Data shared by several players.
struct TListSharedModelsResponse {
  1: optional shared_crates.TListSharedCrateResponse sharedCrateListResponse
}

struct TListFixedCampaignModelsResponse {
  1: optional campaigns.TListCampaignV2Response listCampaignsResponse
  2: optional campaigns.TListChapterResponse listChaptersResponse
  3: optional campaigns.TListActResponse listActsResponse
  4: optional campaign_stages.TListStageResponse listStagesResponse
  5: optional list<campaign_lists.TOfferCardsCampaign> offerCardsCampaignList
  6: optional list<campaign_stages.TRefreshScalingCostConfig> refreshScalingCostConfigList
}

struct TPlayerFixedCampaignSegmentKey {
  1: optional string segmentKey
}
