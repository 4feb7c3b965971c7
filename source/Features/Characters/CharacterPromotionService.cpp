#include "source/Features/Characters/CharacterPromotionService.h"

#include "client/ServiceResponse.h"
#include "protocol/endpoints/economy.h"
#include "protocol/player_store.h"
#include "protocol/promotions.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<CharacterPromotionService> _entry(10);

static constexpr CallRules _rules{.Group = EServiceErrorGroup::CharacterPromotion};
static constexpr CallRules _rulesWithReload{.Group = EServiceErrorGroup::CharacterPromotion,
                                            .AfterLostResponse = CallRules::ReloadThenFail};

static CallRules Reading(bool unrestricted) {
  return {.Group = EServiceErrorGroup::CharacterPromotion,
          .Priority = unrestricted ? RequestQueue::Immediate : RequestQueue::High,
          .ShouldApplyChanges = false,
          .ShouldReportOnce = true,
          .IsUnrestricted = unrestricted};
}

CharacterPromotionService::CharacterPromotionService(ClientServices& parent,
                                                     Engine::Ref<InventoryService> inventoryService,
                                                     Engine::Ref<GameItemService> gameItemService)
    : IClientSubService(parent),
      _inventoryService(std::move(inventoryService)),
      _gameItemService(std::move(gameItemService)) {}

// ---- Configuration

PromotionStoreConfig::PromotionStoreConfig(const Client::TPromotionStoreConfig& record)
    : CanRefresh(record.CanRefresh), RefreshMaterial(record.RefreshMaterial) {
  for (const auto& [level, cost] : record.OfferCostPerLevel) {
    OfferCostPerLevel[level] = std::make_shared<GIItemDropEntity>(cost);
  }
  for (const auto& [refresh, price] : record.RefreshStoreScalingCost) RefreshStoreScalingCost[refresh] = price;
}

static std::shared_ptr<PlayerItemStore> MakeStore(const Client::TPromotionStore& record) {
  Client::TPlayerStore store;
  store.Id = store.ItemId = std::string(record.Id);
  store.StoreLocalizedName = record.StoreLocalizedName;
  store.AssetsMap = record.AssetsMap;
  store.StoreBanner = record.StoreBanner;
  store.StoreIdentifier = record.StoreIdentifier;
  store.RibbonText = record.RibbonText;
  store.Priority = record.Priority;
  store.LocalizationKeysMap = record.LocalizationKeysMap;
  store.BackgroundColor = record.BackgroundColor;
  auto made = std::make_shared<PlayerItemStore>(store);
  made->IsUnlisted = true;
  return made;
}

void CharacterPromotionService::RequestConfigData(bool unrestricted, Configured done, Done failed) {
  Call<Client::ListPromotionConfigs>(
      Reading(unrestricted),
      Engine::Bind(this, [this, done = std::move(done)](
                             const Client::TListPromotionConfigsResponse& response) { ApplyConfig(response, done); }),
      std::move(failed));
}

void CharacterPromotionService::ApplyConfig(const Client::TListPromotionConfigsResponse& response,
                                            const Configured& done) {
  if (!response.CharacterPromotions.empty()) _gameItemService->CacheCharacterPromotions(response.CharacterPromotions);
  std::shared_ptr<CharacterPromotionRatesConfig> rates;
  if (response.CharacterPromotionConfig.IsSet()) {
    rates = std::make_shared<CharacterPromotionRatesConfig>(*response.CharacterPromotionConfig);
  }
  std::shared_ptr<PromotionStoreConfig> config;
  if (response.PromotionStoreConfig.IsSet()) {
    if (response.PromotionStoreConfig->PromotionStore.IsSet()) {
      _store = MakeStore(*response.PromotionStoreConfig->PromotionStore);
      _inventoryService->UpdatePlayerItem(_store);
    }
    config = std::make_shared<PromotionStoreConfig>(*response.PromotionStoreConfig);
  }
  if (done) done(rates, config);
}

// ---- The player's promotions

void CharacterPromotionService::RequestOwnedCharacterPromotions(Owned done, bool unrestricted) {
  Call<Client::ListPlayerCharacterPromotions>(
      Reading(unrestricted), [done = std::move(done)](const Client::TPlayerCharacterPromotions& response) {
        std::map<std::string, int32_t> levels;
        for (const auto& [character, level] : response.OwnedCharacterPromotions) levels[character] = level;
        if (done) done(levels);
      });
}

void CharacterPromotionService::ActivatePromotion(const std::string& characterId, Done failed) {
  Client::TActivatePromotionRequest request;
  request.CharacterId = characterId;
  auto handleFailure = [this, failed = std::move(failed)](const Client::ErrorResponse& error) {
    failed();
    _inventoryService->MakeFailureAfterReload({})(error);  // the server may have acted although the call has failed
  };
  Call<Client::ActivateCharacterPromotion>(request, _rules, {}, Engine::Bind(this, std::move(handleFailure)));
}

// ---- The store

void CharacterPromotionService::RequestGetPlayerPromotionStoreOffers(Offered done, Done failed) {
  Call<Client::GetPromotionStoreOffers>(
      {.Group = EServiceErrorGroup::CharacterPromotion, .ShouldReportOnce = true},
      Engine::Bind(this,
                   [this, done = std::move(done)](const Client::TGetPlayerPromotionStoreResponse& response) {
                     const RotationStoreInfo info = ApplyOffers(response);
                     if (done) done(info);
                   }),
      std::move(failed));
}

void CharacterPromotionService::RequestRefreshPromotionStore(Offered done, Done failed) {
  Call<Client::RefreshPromotionStoreOffers>(
      _rulesWithReload,
      Engine::Bind(this,
                   [this, done = std::move(done)](const Client::TGetPlayerPromotionStoreResponse& response) {
                     const RotationStoreInfo info = ApplyOffers(response);
                     if (done) done(info);
                   }),
      std::move(failed));
}

void CharacterPromotionService::RequestPurchasePromotionOffer(const std::string& characterId, Done done, Done failed) {
  Client::TPurchaseCharacterPromotionRequest request;
  request.CharacterId = characterId;
  Call<Client::PurchasePromotionStoreOffer>(request, _rulesWithReload, std::move(done), std::move(failed));
}

// The highest promotions come first. Offers for characters that the catalogue lacks are left out.
RotationStoreInfo CharacterPromotionService::ApplyOffers(const Client::TGetPlayerPromotionStoreResponse& response) {
  const RotationStoreInfo info{response.RefreshesInPeriod, response.NextStoreResetAt};
  if (!_store) return info;
  const std::string description = Localized("store_promotion_rotation_offer_desc");
  PlayerItemStore::Products products;
  for (const auto& offer : response.Offers) {
    const auto character = _gameItemService->GetGameItemById<GICharacter>(std::string(offer.CharacterId));
    if (!character) continue;
    const int32_t level = offer.PromotionLevel;
    products.push_back(std::make_shared<StoreProduct>(
        level, character, offer.NumberOfPurchases,
        StringUtils::TryFormat(description, level, GetLocalizedCharacterName(character->Name())), nullptr));
  }
  std::ranges::stable_sort(products, std::greater(),
                           [](const auto& product) { return product->PromotionStoreProduct->PromotionLevel; });
  _store->SetOriginalProducts(std::move(products));
  _inventoryService->UpdatePlayerItem(_store);
  return info;
}

}  // namespace Quib
