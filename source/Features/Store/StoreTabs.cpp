// The tabs of the shop, and which products may be shown now.

#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreBadges.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreOffers.h"
#include "source/Features/Store/StoreViewData.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

// ---- Products

std::vector<StoreFacade::Product> StoreFacade::GetActiveStoreProducts(const PlayerItemStore& store) const {
  std::vector<Product> active;
  std::ranges::copy_if(store.OriginalProducts(), std::back_inserter(active),
                       [this](const Product& product) { return IsActive(*product); });
  return active;
}

// During the tutorial offers stay visible after their end, because it may lead the player to them.
bool StoreFacade::IsActive(const StoreProduct& product) const {
  const bool isKnown = product.PromotionStoreProduct || StoreOffers::IsKnown(product.BaseProduct(), &product);
  return isKnown && StoreOffers::IsShown(product) &&
         !(IsStoreProductTimeExpired(product) && TutorialStatus::IsCompleted());
}

bool StoreFacade::IsStoreProductTimeExpired(const StoreProduct& storeProduct) const {
  const auto timer = StoreOffers::GetTimer(storeProduct);
  return timer && timer() < 1;
}

// ---- Tabs

void StoreFacade::GetStoreTabList(std::vector<std::shared_ptr<StoreViewData>>& tabs) const {
  auto stores = The<InventoryFacade>()->GetItemsByType<PlayerItemStore>(EPlayerItemType::Store);
  std::ranges::sort(stores, {}, [](const Store& store) { return std::pair(store->Priority, store->Name()); });
  for (const Store& store : stores) {
    if (IsValidStore(*store)) tabs.push_back(FromPlayerItemStore(*store));
  }
}

bool StoreFacade::IsValidStore(const PlayerItemStore& store) const {
  switch (store.StoreIdentifier) {
    case EStoreIdentifier::Offerwall:
    case EStoreIdentifier::AllianceWars:
    case EStoreIdentifier::HiddenStore:
      return false;
    case EStoreIdentifier::PromotionRotation:
      return true;  // this store requests its offers only when it is open
    default:
      return HasActiveStoreProducts(store);
  }
}

// The time until the store's first offer ends.
StoreFacade::RemainingTime StoreFacade::GetRemainingTimeFunc(const PlayerItemStore& store) const {
  if (store.StoreIdentifier == EStoreIdentifier::PromotionRotation) {
    return Engine::Bind<&CharacterPromotionFacade::GetRemainingTimeUntilRefresh>(&*The<CharacterPromotionFacade>());
  }
  RemainingTime soonest;
  int32_t minimum = INT32_MAX;
  for (const Product& product : GetActiveStoreProducts(store)) {
    auto timer = product->BaseProduct() ? StoreOffers::GetTimer(*product) : RemainingTime();
    const int32_t remaining = timer ? timer() : INT32_MAX;
    if (remaining >= minimum) continue;
    minimum = remaining;
    soonest = std::move(timer);
  }
  return soonest;
}

std::shared_ptr<StoreViewData> StoreFacade::FromPlayerItemStore(const PlayerItemStore& store) const {
  auto tab = std::make_shared<StoreViewData>();
  tab->StoreId = store.PlayerItemId;
  tab->StoreIdentifier = store.StoreIdentifier;
  tab->StoreName = store.Name().empty() ? "*NULL STORE NAME*" : Localized(store.Name());
  tab->BannerType = store.BannerType;
  tab->BannerText = store.BannerText.empty() ? "" : Localized(store.BannerText);
  tab->BannerColor = store.BannerColor;
  if (store.BannerType == EBannerType::Timer) {
    auto timer = GetRemainingTimeFunc(store);
    tab->DisplayTimer = bool(timer);
    if (timer && timer() >= 1) {
      tab->GetStoreRemainingTimeFunc = std::move(timer);
    } else {
      tab->BannerType = EBannerType::None;
    }
  }
  tab->NotificationValue =
      NotificationBadgeManager::Instance().GetNotificationValue<StoreNotificationBadgeNode>(store.PlayerItemId);
  tab->HasIcon = store.AssetsMap().contains(EAssetType::StoreTabIconAsset);
  if (tab->HasIcon) {
    tab->TabIconAssetPath = The<AssetFacade>()->GetAssetEnginePath(store.AssetsMap()[EAssetType::StoreTabIconAsset]);
  }
  return tab;
}

// ---- Opening a store

void StoreFacade::NotifyStoreIsOpening(const std::string& storeId) {
  if (IsGemStore(storeId)) {
    InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::OpenGemStore);
  }
  OverrideTopCurrenciesIfPromotions(storeId);
}

void StoreFacade::OverrideTopCurrenciesIfPromotions(const std::string& storeId) {
  const auto topBar = The<TopBarPreviewFacade>();
  if (!IsPromotionStore(storeId)) return topBar->ResetTopBarCurrencies();
  topBar->OverrideTopBarCurrencies(
      {ECurrencyType::PromotionCredits, ECurrencyType::FinePromotionCredits, ECurrencyType::SuperiorPromotionCredits},
      TopBarPreviewFacade::DynamicItems());
}

}  // namespace Quib
