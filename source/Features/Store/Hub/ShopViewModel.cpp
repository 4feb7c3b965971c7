#include "source/Features/Store/Hub/ShopViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreBadges.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ShopViewModel, ViewModel, Stores);
DESCRIBE(ShopButtonViewModel, InitializableViewModel, StoreName, Background, TabIcon, Store, IsOffweWall,
         ShowLoadingWheel, NotificationBadge, GoToShop);

static bool IsOfferWall(const PlayerItemStore& store) { return store.StoreIdentifier == EStoreIdentifier::Offerwall; }

void ShopViewModel::OnShow() {
  ViewModel::OnShow();
  The<CharacterPromotionFacade>()->OnRotationStoreConfigUpdate.Add(Engine::Bind<&ShopViewModel::ShowStores>(this));
  ShowStores();
  InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::OpenStore);
  The<ShopFacade>()->TrackShopEvent("open_shop");
}
void ShopViewModel::OnHide() {
  The<CharacterPromotionFacade>()->OnRotationStoreConfigUpdate.Remove(Engine::Bind<&ShopViewModel::ShowStores>(this));
  ViewModel::OnHide();
}

// Called again once the server has sent the promotions, because the player may open the screen before that.
void ShopViewModel::ShowStores() {
  const bool hasOfferWall = AdvertisementManager::IsOfferWallPlacementAvailable(EAdPlacement::StoreOfferWall);
  auto stores = The<InventoryFacade>()->GetItemsByType<PlayerItemStore>(EPlayerItemType::Store);
  std::erase_if(stores, [&](const auto& store) {
    if (store->StoreIdentifier == EStoreIdentifier::HiddenStore) return true;  // its products are sold on other screens
    return !(IsOfferWall(*store) ? hasOfferWall : The<StoreFacade>()->HasActiveStoreProducts(*store));
  });
  std::ranges::stable_sort(stores, {}, &PlayerItemStore::Priority);
  if (std::ranges::any_of(stores, [](const auto& store) { return IsOfferWall(*store); })) {
    OfferWallButton::ReportShownCards();
  }
  Stores = std::move(stores);
}

void ShopButtonViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return ClearBindings();
  Store = _data;
  IsOffweWall = IsOfferWall(*_data);
  if (IsOffweWall) _offerWall.Show();
  const std::string title =
      LocalizationFacade::GetLocalizationKey(_data.get(), "TITLE", _data.get(), EAssetType::TitleKey);
  // Without a title the name of the store's tab is shown.
  StoreName = Localized(title.empty() ? _data->Name() : title);
  Background = The<AssetFacade>()->GetMappedAssetEnginePath(*_data, EAssetType::Background);
  TabIcon = The<AssetFacade>()->GetAssetEnginePath(_data->AssetsMap()[EAssetType::StoreTabIconAsset]);
  NotificationBadge = InGameNotificationUtils::Format(
      NotificationBadgeManager::Instance().GetNotificationValue<StoreNotificationBadgeNode>(_data->PlayerItemId));
}
void ShopButtonViewModel::OnHide() {
  _offerWall.Hide();
  ViewModelOf::OnHide();
}

void ShopButtonViewModel::GoToShop() {
  if (!_data) return;
  if (IsOffweWall) return OfferWallButton::Press();
  UIStateResolver::GoToStore(_data);
}

}  // namespace Quib
