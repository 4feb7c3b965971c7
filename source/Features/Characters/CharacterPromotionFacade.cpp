#include "source/Features/Characters/CharacterPromotionFacade.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/MissingItems.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<CharacterPromotionFacade> _entry(20);
static const InitializeInventoryFacade::Step _purchases(22, [] {  // every purchase in the store may change the offers
  The<StoreFacade>()->OnPurchaseSuccess.Add(
      Engine::Bind<&CharacterPromotionFacade::RequestOffersUpdate>(&*The<CharacterPromotionFacade>()));
});

static constexpr int64_t _retryAfterFailure = 60'000;                 // milliseconds
static constexpr std::string_view _rotationStore = "rotation_store";  // the product id of what was bought there

CharacterPromotionFacade::CharacterPromotionFacade(Engine::Ref<InventoryFacade> inventoryFacade,
                                                   Engine::Ref<CharacterFacade> characterFacade,
                                                   Engine::Ref<CharacterPromotionService> characterPromotionService,
                                                   Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                                                   Engine::Ref<GameItemFacade> gameItemFacade,
                                                   Engine::Ref<InventoryService> inventoryService)
    : _inventoryFacade(std::move(inventoryFacade)),
      _characterFacade(std::move(characterFacade)),
      _characterPromotionService(std::move(characterPromotionService)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _gameItemFacade(std::move(gameItemFacade)),
      _inventoryService(std::move(inventoryService)),
      _isFeatureAvailable(_inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::CharacterPromotion)) {
  MessageRouter::AddListener<DataModelUpdated>(Engine::Bind<&CharacterPromotionFacade::HandleDataModel>(this));
  MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&CharacterPromotionFacade::HandleFeature>(this));
  _inventoryService->InventoryListeners.Add(Engine::Bind<&CharacterPromotionFacade::HandleItems>(this));
  if (!_isFeatureAvailable) return;
  Load(true);
  RequestOwned(true, true);
}

void CharacterPromotionFacade::HandleFeature(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::CharacterPromotionUnlocker || _isFeatureAvailable) return;
  _isFeatureAvailable = true;
  Load(false);
}

// ---- Loading

void CharacterPromotionFacade::Load(bool unrestricted) {
  _isConfigured = false;
  _characterPromotionService->RequestConfigData(unrestricted,
                                                Engine::Bind<&CharacterPromotionFacade::ApplyConfig>(this),
                                                Engine::Bind<&CharacterPromotionFacade::RetryLater>(this));
}
void CharacterPromotionFacade::RetryLater() {
  _hasCurrentOffers = false;
  _nextOffers.Set(_globalTimeFacade->ServerTime() + _retryAfterFailure);
}

void CharacterPromotionFacade::ApplyConfig(const std::shared_ptr<CharacterPromotionRatesConfig>& rates,
                                           const std::shared_ptr<PromotionStoreConfig>& store) {
  _isConfigured = true;
  _conversionRatesConfig = rates;
  _storeConfig = store;
  RequestOffersUpdate();
}

void CharacterPromotionFacade::RequestOffersUpdate() {
  if (!_isFeatureAvailable) return;
  _nextOffers.Clear();
  _hasCurrentOffers = false;
  _isConfigured ? ReadOffers({}) : Load(false);
}
void CharacterPromotionFacade::ReadOffers(Engine::Callback<void()> ended) {
  auto handleInfo = [this, ended](const RotationStoreInfo& info) {
    ApplyStoreInfo(info);
    ended();
  };
  auto handleFailure = [this, ended] {
    RetryLater();
    ended();
  };
  _characterPromotionService->RequestGetPlayerPromotionStoreOffers(Engine::Bind(this, std::move(handleInfo)),
                                                                   Engine::Bind(this, std::move(handleFailure)));
}
void CharacterPromotionFacade::ApplyStoreInfo(const RotationStoreInfo& info) {
  _storeInfo = info;
  _hasCurrentOffers = true;
  info.NextStoreResetAt > 0 ? _nextOffers.Set(info.NextStoreResetAt) : _nextOffers.Clear();  // 0: these stay
  OnRotationStoreConfigUpdate.Raise();
}

void CharacterPromotionFacade::HandleDataModel(const DataModelUpdated&) {
  if (!_isFeatureAvailable) return;
  if (const auto& store = _characterPromotionService->GetPlayerItemStore()) store->SetOriginalProducts({});
  _nextOffers.Clear();
  Load(false);
  OnRotationStoreConfigUpdate.Raise();
}

// ---- What the player owns

void CharacterPromotionFacade::RequestOwnedCharacterPromotions() { RequestOwned(false, false); }

void CharacterPromotionFacade::RequestOwned(bool unrestricted, bool areSeen) {
  if (!_isFeatureAvailable) return;
  auto applyLevels = [this, areSeen](const std::map<std::string, int32_t>& levels) {
    _characterFacade->UpdateOwnedCharacterPromotions(levels);
    if (areSeen) _characterFacade->UpdateOldOwnedPromotionLevels();
  };
  _characterPromotionService->RequestOwnedCharacterPromotions(Engine::Bind(this, std::move(applyLevels)), unrestricted);
}

void CharacterPromotionFacade::HandleItems(InventoryItemsMessage& message) {
  const bool hasCharacters =
      std::ranges::any_of(message.Items, [](const auto& item) { return item->Type == EPlayerItemType::Character; });
  if (hasCharacters) RequestOwnedCharacterPromotions();
}

void CharacterPromotionFacade::ActivatePromotion(const std::shared_ptr<CharacterDataInfo>& character) {
  const int32_t before = character->ActivePromotionLevel();
  character->ActivatePromotion();
  auto putBack = [this, character, before, activated = character->ActivePromotionLevel()] {
    const auto item = character->PlayerItem();
    if (!item || item->ActivatedPromotionLevel != activated) return;  // the server has sent another state since
    item->ActivatedPromotionLevel = before;
    _inventoryService->UpdatePlayerItem(item);
  };
  _characterPromotionService->ActivatePromotion(character->GameItemId(), Engine::Bind(this, std::move(putBack)));
}

// ---- Rewards in exchange for promotions that the player already owns

static std::string CharacterOf(const PromotionRewardData& reward) {  // "" if unknown
  return reward.GameItem ? reward.GameItem->Id() : "";
}

bool CharacterPromotionFacade::IsNewPromotion(const std::string& characterId, int32_t dropLevel) const {
  return _characterFacade->GetAcquisitionState(characterId, dropLevel) == ECharacterPromotionAcquisitionState::NEW;
}
bool CharacterPromotionFacade::HasDuplicateOrUpgradePromotions(const Rewards& rewards) const {
  return _isFeatureAvailable && !std::ranges::all_of(rewards, [this](const auto& reward) {
           return IsNewPromotion(CharacterOf(*reward), reward->Amount);
         });
}

// Returns what the store with changing offers gives in exchange for a promotion of that level.
std::shared_ptr<DefaultRewardData> CharacterPromotionFacade::GetDefaultRewardByPromotionLevel(
    int32_t promotionLevel) const {
  const auto rate = _conversionRatesConfig ? _conversionRatesConfig->GetRotationStoreRate(promotionLevel)
                                           : CharacterPromotionRatesConfig::Rate();
  if (!rate) return nullptr;
  return std::make_shared<DefaultRewardData>("", "", _gameItemFacade->GetModelById(rate->ItemId), rate->Amount,
                                             rate->IgnoreQuantityCap, false);
}

void CharacterPromotionFacade::CreateDuplicatesUpgradesData(const Rewards& rewards, Duplicates& result) const {
  result.clear();
  for (const auto& reward : rewards) {
    const std::string character = CharacterOf(*reward);
    const auto state = _characterFacade->GetAcquisitionState(character, reward->Amount);
    if (state == ECharacterPromotionAcquisitionState::NEW || !_conversionRatesConfig) continue;
    const int32_t level = _characterFacade->GetConvertedLevel(character, state, reward->Amount);
    const auto rate = reward->ProductId == _rotationStore
                          ? _conversionRatesConfig->GetRotationStoreRate(level)
                          : _conversionRatesConfig->GetDefaultRate(reward->ProductId, level);
    if (!rate) continue;
    auto material = std::make_shared<DefaultRewardData>("", "", _gameItemFacade->GetModelById(rate->ItemId),
                                                        rate->Amount, false, false);
    result.push_back(
        std::make_shared<CharacterPromotionDuplicatesUpgradesData>(reward, std::move(material), state, level, false));
  }
  for (const auto& data : result) data->IsMultiple = result.size() > 1;
}

void CharacterPromotionFacade::UpdateOldOwnedPromotionLevel(const Rewards& rewards) {
  for (const auto& reward : rewards) _characterFacade->UpdateOldOwnedPromotionLevel(CharacterOf(*reward));
}

// ---- Prices

int32_t CharacterPromotionFacade::GetCurrentPriceToRefresh() const {
  if (!_storeConfig || _storeConfig->RefreshStoreScalingCost.empty()) return 0;
  const auto& prices = _storeConfig->RefreshStoreScalingCost;
  const auto next = prices.find(int32_t(std::min(_storeInfo.RefreshesInPeriod + 1, int64_t(prices.size()))));
  return next == prices.end() ? prices.rbegin()->second : next->second;
}
std::shared_ptr<GIBaseItem> CharacterPromotionFacade::GetRefreshCost() const {
  return _storeConfig ? _gameItemFacade->GetGameItemById(_storeConfig->RefreshMaterial) : nullptr;
}
int32_t CharacterPromotionFacade::GetRemainingTimeUntilRefresh() const {
  return int32_t(_globalTimeFacade->GetDifferenceInSeconds(_storeInfo.NextStoreResetAt));
}
std::shared_ptr<GIItemDropEntity> CharacterPromotionFacade::GetCost(int32_t promotionLevel) const {
  if (!_storeConfig) return nullptr;
  const auto cost = _storeConfig->OfferCostPerLevel.find(promotionLevel);
  const bool isKnown =
      cost != _storeConfig->OfferCostPerLevel.end() && _gameItemFacade->GetModelById(cost->second->ItemId);
  return isKnown ? cost->second : nullptr;
}
int32_t CharacterPromotionFacade::GetRemainingPurchases(int32_t purchasesCount) const {
  return _storeConfig ? _storeConfig->MaxPurchasesPerOffer - purchasesCount : 0;
}

// If the player can't pay, opens the screen where the missing item is available.
bool CharacterPromotionFacade::EnsureCanPay(const std::string& itemId, int32_t amount) const {
  if (_inventoryFacade->GetItemQuantity(itemId) >= amount) return true;
  MissingItems::Find(itemId, amount);
  return false;
}

// ---- New offers

void CharacterPromotionFacade::RequestOffersRefresh() {
  if (!_storeConfig) return;
  if (!_hasCurrentOffers) return RequestOffersUpdate();
  const int32_t price = GetCurrentPriceToRefresh();
  if (!EnsureCanPay(_storeConfig->RefreshMaterial, price)) return;
  auto refresh = [this, resetAt = _storeInfo.NextStoreResetAt] {
    if (!_hasCurrentOffers || _storeInfo.NextStoreResetAt != resetAt) return;  // new offers have arrived meanwhile
    auto applyInfo = [this, lock = UIManagerUtils::Lock(true)](const RotationStoreInfo& info) { ApplyStoreInfo(info); };
    _characterPromotionService->RequestRefreshPromotionStore(
        Engine::Bind(this, std::move(applyInfo)), Engine::Bind<&CharacterPromotionFacade::ReloadOffers>(this));
  };
  ActionDialogHelper::ShowMaterialDialog(Engine::Bind(this, std::move(refresh)),
                                         "store_promotion_rotation_refresh_popup_title",
                                         "store_promotion_rotation_refresh_popup_desc", _storeConfig->RefreshMaterial,
                                         StringUtils::ToUnitPresentationCommaOnly(price), true, 1);
}

// ---- Buying an offer

bool CharacterPromotionFacade::PurchaseOffer(const PromotionStoreProduct& storeProduct,
                                             Engine::Callback<void(bool isBought)> ended) {
  const auto cost = GetCost(storeProduct.PromotionLevel);
  if (!cost || !EnsureCanPay(cost->ItemId, cost->Amount)) return false;
  const auto offer = std::make_shared<const PromotionStoreProduct>(storeProduct);
  if (!_hasCurrentOffers) {
    PurchaseIfOffered(offer, std::move(ended));
    return true;
  }
  auto bought = [this, offer, ended, lock = UIManagerUtils::Lock(true)] {
    auto show = [this, offer, ended, lock] {
      ShowRewards(offer);
      ended(true);
    };
    ReadOffers(Engine::Bind(this, std::move(show)));
  };
  auto handleFailure = [this, ended] {
    ReloadOffers();
    ended(false);
  };
  _characterPromotionService->RequestPurchasePromotionOffer(
      offer->Character->Id(), Engine::Bind(this, std::move(bought)), Engine::Bind(this, std::move(handleFailure)));
  return true;
}

// Reloads the offers first: the server may have new ones, or may have sold this one to the player already.
void CharacterPromotionFacade::PurchaseIfOffered(const Offer& offer, Engine::Callback<void(bool isBought)> ended) {
  auto purchase = [this, offer, ended, lock = UIManagerUtils::Lock(true)] {
    const auto isSameOffer = [&](const auto& product) {
      const PromotionStoreProduct& now = *product->PromotionStoreProduct;
      return now.Character->Id() == offer->Character->Id() && now.PromotionLevel == offer->PromotionLevel &&
             GetRemainingPurchases(product->PurchasesCount) > 0;
    };
    const auto& store = _characterPromotionService->GetPlayerItemStore();
    const bool isOffered = _hasCurrentOffers && store && std::ranges::any_of(store->OriginalProducts(), isSameOffer);
    if (!isOffered || !PurchaseOffer(*offer, ended)) ended(false);
  };
  ReadOffers(Engine::Bind(this, std::move(purchase)));
}

// Called after a failed request, because the server may still have changed the offers, or sold one.
void CharacterPromotionFacade::ReloadOffers() { RequestOffersUpdate(); }

void CharacterPromotionFacade::ShowRewards(const Offer& offer) {
  RequestOwnedCharacterPromotions();
  auto promotion = std::make_shared<StorePurchasedCharacterPromotionData>(
      offer->Character, offer->PromotionLevel, _characterFacade->IsCharacterUnlocked(offer->Character->Id()));
  const StorePurchasedItemGroupData purchase("", false, {std::move(promotion)}, {}, "", "", std::string(_rotationStore),
                                             {});
  Morvent::UIManager::Instance().ChangeState(RewardsStates::REWARD_SYSTEM_POPUP,
                                             RewardSystemHelper::ConvertFromStorePurchaseData(purchase));
}

}  // namespace Quib
