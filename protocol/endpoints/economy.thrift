// The store, recipes, crates, gadgets, upgrades, advertisements and the battle pass.
namespace * quib.protocol.endpoints.economy

include "advertisements.thrift"
include "battle_pass.thrift"
include "conversion_purchases.thrift"
include "crate_injection.thrift"
include "deliveries.thrift"
include "energies.thrift"
include "money_purchases.thrift"
include "player_characters.thrift"
include "player_gadgets.thrift"
include "player_store.thrift"
include "promotions.thrift"
include "recipe_requests.thrift"
include "recipe_responses.thrift"
include "shared_crates.thrift"
include "solo_crates.thrift"
include "stat_boost_operations.thrift"
include "store_listing.thrift"
include "tune_ups.thrift"
include "values.thrift"

service Economy {
  advertisements.TClaimAdRewardsResponse ClaimAdRewards()
    (path = "/ads/claim", method = "POST", forms = "N")
  advertisements.TClaimAdRewardsResponse ClaimAdRewardsPlacement(1: advertisements.TClaimAdRewardsRequest request)
    (path = "/ads/claimPlacement", method = "POST", forms = "N3 R4")
  values.TInteger GetAvailableAds()
    (path = "/ads/getAvailableAds", method = "POST", twice = "true", forms = "N")
  advertisements.TPlayerHasPendingAdsDeliveryResponse HasPendingAdDelivery()
    (path = "/ads/playerHasPendingAdDelivery", method = "GET", twice = "true", forms = "N")

  void CollectAtoms()
    (path = "/advancedTuneUps/collectAtoms", method = "POST", request = "any", forms = "R")
  tune_ups.TGetAdvancedTuneUpsConfigResponse GetAdvancedTuneUpsConfig()
    (path = "/advancedTuneUps/getConfig", method = "POST", twice = "true", request = "any", forms = "R")

  battle_pass.TBattlePassClaimAllQuestsResponse ClaimAllQuests(1: battle_pass.TBattlePassClaimAllQuestsRequest request)
    (path = "/battlePass/claimAllQuests", method = "POST", forms = "R")
  battle_pass.TBattlePassGetPlayerStatusResponse GetPlayerStatus()
    (path = "/battlePass/getPlayerStatus", method = "POST", twice = "true", request = "any", body = "battle_pass.TBattlePassGetPlayerStatusRequest", forms = "R")

  void AssignSharedCrate(1: shared_crates.TAssignSharedCrateToPlayerBankRequest request)
    (path = "/crate/v1/assignSharedCrate", method = "POST", forms = "R")
  shared_crates.TDiscardSharedCrateResponse DiscardSharedCrate(1: shared_crates.TDiscardSharedCrateRequest request)
    (path = "/crate/v1/discardSharedCrate", method = "POST", forms = "R")
  deliveries.THandleDeliveriesResponse HandleCrateDelivery()
    (path = "/crate/v1/handleDeliveries", method = "POST", request = "any", forms = "R")
  shared_crates.TListSharedCrateResponse ListSharedCrates(1: shared_crates.TListSharedCrateRequest request)
    (path = "/crate/listSharedCrates", method = "POST", twice = "true", forms = "R")

  crate_injection.TListCrateInjectionEventConfigsResponse ListCrateInjectionEventConfigs()
    (path = "/crateinjection/getEvents", method = "POST", twice = "true", request = "any", body = "crate_injection.TListCrateInjectionEventConfigsResponse", forms = "R")
  crate_injection.TListCrateInjectionWavesResponse ListCrateInjectionWaves()
    (path = "/crateinjection/getWaves", method = "POST", twice = "true", request = "any", body = "crate_injection.TListCrateInjectionWavesResponse", forms = "R")

  energies.TListGameEnergyResponse ListGameEnergy()
    (path = "/energy/listGame", method = "POST", twice = "true", request = "any", forms = "R")
  player_characters.TPlayerEnergy ListPlayerEnergy()
    (path = "/energy/listPlayer", method = "POST", twice = "true", request = "any", forms = "R")
  player_characters.TPlayerEnergyPaymentCounters ListPlayerEnergyPaymentCounters()
    (path = "/energy/listCounterPlayerPayment", method = "POST", twice = "true", request = "any", forms = "R")

  player_gadgets.TListPlayerGadgetsResponse ListPlayerGadgets(1: player_gadgets.TListPlayerGadgetsRequest request)
    (path = "/gadgets/listPlayerGadgets", method = "POST", twice = "true", forms = "R")
  player_gadgets.TUpdatePlayerGadgetsResponse UpdatePlayerGadgets(1: player_gadgets.TUpdatePlayerGadgetsRequest request)
    (path = "/gadgets/updatePlayerGadgets", method = "POST", forms = "R")

  recipe_responses.TProcessRecipeResponse AcquireHouse(1: recipe_requests.TAcquireBuildingRecipeRequest request)
    (path = "/house/acquireHouse", method = "POST", forms = "R")

  promotions.TActivatePromotionResponse ActivateCharacterPromotion(1: promotions.TActivatePromotionRequest request)
    (path = "/promotion/activateCharacterPromotion", method = "POST", forms = "R")
  promotions.TGetPlayerPromotionStoreResponse GetPromotionStoreOffers()
    (path = "/promotion/getPlayerPromotionStoreOffers", method = "POST", twice = "true", request = "any", forms = "R")
  promotions.TPlayerCharacterPromotions ListPlayerCharacterPromotions()
    (path = "/promotion/listPlayerCharacterPromotions", method = "POST", twice = "true", request = "any", forms = "R")
  promotions.TListPromotionConfigsResponse ListPromotionConfigs()
    (path = "/promotion/listConfigs", method = "POST", twice = "true", request = "any", forms = "R")
  void PurchasePromotionStoreOffer(1: promotions.TPurchaseCharacterPromotionRequest request)
    (path = "/promotion/purchasePromotionStoreOffer", method = "POST", forms = "R")
  promotions.TGetPlayerPromotionStoreResponse RefreshPromotionStoreOffers()
    (path = "/promotion/refreshPlayerPromotionStoreOffers", method = "POST", request = "any", forms = "R")

  recipe_responses.TProcessRecipeResponse ProcessCreateAllianceRecipe(1: recipe_requests.TCreateAllianceRecipeRequest request)
    (path = "/recipe/processCreateAllianceRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessUnlockCharacterRecipe(1: recipe_requests.TUnlockCharacterRecipeRequest request)
    (path = "/recipe/processUnlockCharacterRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessUpgradeCharacterEvolutionRecipe(1: recipe_requests.TUpgradeCharacterEvolutionRecipeRequest request)
    (path = "/recipe/processUpgradeCharacterEvolutionRecipe", method = "POST", forms = "R")
  recipe_responses.TUpgradeCharacterLevelRecipeResponse ProcessUpgradeCharacterLevelRecipe(1: recipe_requests.TUpgradeCharacterLevelRecipeRequest request)
    (path = "/recipe/processUpgradeCharacterLevelRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessUpgradeCharacterQualityRecipe(1: recipe_requests.TUpgradeCharacterQualityRecipeRequest request)
    (path = "/recipe/processUpgradeCharacterQualityRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessConsumePotionRecipe(1: recipe_requests.TConsumePotionRecipeRequest request)
    (path = "/recipe/processConsumePotionRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessConsumePotionRecipeWithMultiplier(1: recipe_requests.TConsumePotionRecipeRequest request)
    (path = "/recipe/processConsumePotionRecipeWithMultiplier", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessInstantOpenCrateRecipe(1: recipe_requests.TInstantOpenCrateRecipeRequest request)
    (path = "/recipe/processInstantOpenCrateRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessOpenCrateRecipe(1: recipe_requests.TOpenCrateRecipeRequest request)
    (path = "/recipe/processOpenCrateRecipe", method = "POST", forms = "R")
  recipe_responses.TOpenGachaRecipeResponse ProcessOpenGachaRecipe(1: recipe_requests.TOpenGachaRecipeRequest request)
    (path = "/recipe/processOpenGachaRecipe", method = "POST", forms = "R")
  recipe_responses.TOpenMultiGachaRecipeResponse ProcessOpenMultiGachaRecipe(1: recipe_requests.TOpenGachaRecipeRequest request)
    (path = "/recipe/processOpenMultiGachaRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessClaimActionRecipe(1: recipe_requests.TClaimActionRecipeRequest request)
    (path = "/recipe/processClaimActionRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessInstantClaimActionRecipe(1: recipe_requests.TInstantClaimActionRecipeRequest request)
    (path = "/recipe/processInstantClaimActionRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessAcquireBuildingRecipe(1: recipe_requests.TAcquireBuildingRecipeRequest request)
    (path = "/recipe/processAcquireBuildingRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessUpgradeBuildingRecipe(1: recipe_requests.TUpgradeBuildingRecipeRequest request)
    (path = "/recipe/processUpgradeBuildingRecipe", method = "POST", forms = "R")
  recipe_responses.TProcessRecipeResponse ProcessUpgradePlayerLevelRecipe(1: recipe_requests.TUpgradePlayerLevelRecipeRequest request)
    (path = "/recipe/processUpgradePlayerLevelRecipe", method = "POST", forms = "R")

  solo_crates.TClaimSoloCrateTierResponse ClaimSoloCrate(1: solo_crates.TClaimSoloCrateTierRequest request)
    (path = "/solocrate/claim", method = "POST", forms = "R")
  solo_crates.TGetSoloCrateStatusResponse GetSoloCrateInfo()
    (path = "/solocrate/getInfo", method = "POST", twice = "true", request = "any", forms = "R")

  stat_boost_operations.TStatBoostGetResponse StatBoostGet(1: stat_boost_operations.TStatBoostGetRequest request)
    (path = "/statboost/get", method = "POST", twice = "true", forms = "R")
  stat_boost_operations.TStatBoostRefundResponse StatBoostRefund(1: stat_boost_operations.TStatBoostRefundRequest request)
    (path = "/statboost/refund", method = "POST", forms = "R")
  stat_boost_operations.TStatBoostUpgradeResponse StatBoostUpgrade(1: stat_boost_operations.TStatBoostUpgradeRequest request)
    (path = "/statboost/upgrade", method = "POST", forms = "R")

  money_purchases.TFinishPurchaseTransactionProductResponse FinishPurchaseTransactionProduct(1: money_purchases.TFinishPurchaseTransactionProductRequest request)
    (path = "/store/finishPurchaseTransactionProduct", method = "POST", forms = "R")
  money_purchases.TFinishPurchaseTransactionProductResponse FinishPurchaseTransactionProductWithSku(1: money_purchases.TFinishPurchaseTransactionProductWithSkuRequest request)
    (path = "/store/finishPurchaseTransactionProductWithSku", method = "POST", forms = "R")
  store_listing.TGetContextualOfferPaymentCountersResponse GetContextualOfferPaymentCounters(1: store_listing.TGetContextualOfferPaymentCountersRequest request)
    (path = "/store/getContextualOfferPaymentCounters", method = "POST", twice = "true", forms = "R")
  player_store.TListPlayerStoreResponse GetStoreOfferLiveOpsEvents()
    (path = "/store/liveops/events", method = "POST", forms = "N")
  conversion_purchases.TPurchaseConversionProductResponse PurchaseConversionProduct(1: conversion_purchases.TPurchaseConversionProductRequest request)
    (path = "/store/purchaseConversionProduct", method = "POST", forms = "R")
  conversion_purchases.TPurchaseConversionProductResponse PurchaseConversionProductByContextual(1: conversion_purchases.TPurchaseConversionProductByContextualRequest request)
    (path = "/store/purchaseConversionProductByContextual", method = "POST", forms = "R")
  conversion_purchases.TPurchaseConversionProductResponse PurchaseConversionProductByOffer(1: conversion_purchases.TPurchaseConversionProductByOfferRequest request)
    (path = "/store/purchaseConversionProductByOffer", method = "POST", forms = "R")
  money_purchases.TStartPurchaseTransactionProductResponse StartPurchaseTransactionProduct(1: money_purchases.TStartPurchaseTransactionProductRequest request)
    (path = "/store/startPurchaseTransactionProduct", method = "POST", forms = "R")
  money_purchases.TStartPurchaseTransactionProductResponse StartPurchaseTransactionProductByContextual(1: money_purchases.TStartPurchaseTransactionProductByContextualRequest request)
    (path = "/store/startPurchaseTransactionProductByContextual", method = "POST", forms = "R")
  money_purchases.TStartPurchaseTransactionProductResponse StartPurchaseTransactionProductByOffer(1: money_purchases.TStartPurchaseTransactionProductByOfferRequest request)
    (path = "/store/startPurchaseTransactionProductByOffer", method = "POST", forms = "R")

  money_purchases.TStartXSollaTransactionResponse XsollaStartPurchaseTransactionProductByContextual(1: money_purchases.TStartXSollaTransactionByContextualRequest request)
    (path = "/xsollaStore/startPurchaseTransactionProductByContextual", method = "POST", forms = "R")
  money_purchases.TStartXSollaTransactionResponse XsollaStartPurchaseTransactionProductByOffer(1: money_purchases.TStartXSollaTransactionByOfferRequest request)
    (path = "/xsollaStore/startPurchaseTransactionProductByOffer", method = "POST", forms = "R")
}
