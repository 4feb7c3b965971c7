#include "source/Features/Store/Old/StoreProductViewModel.h"

#include "engine/assets/Resources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Store/Buy.h"
#include "source/Features/Store/Old/StoreProductConfiguration.h"
#include "source/Features/Store/StoreOffers.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreProductViewModel, InitializableViewModel, NameBinding, Description, BackgroundBinding,
         ShopGenericIconPath, ProductIcon, ShowDescription, NotificationBadge, RewardAmountBinding,
         RewardAmountIconBinding, ShowRewardAmountBinding, IsRewardAMaterial, CostBinding, FreeButtonTitle,
         OriginalPriceTextBinding, CostIconBinding, EnoughResourcesTextColorBinding, IsCostAMaterial,
         IsTransactionProduct, IsFreeProduct, BuyButtonInteractive, ShowOriginalPrice, ButtonBody, ButtonHolder,
         ShowTopBadgeBinding, ShowPromoRibbonBinding, ShowTimeRemainingBinding, TopBadgeAssetPath, TopBadgeTextBinding,
         RibbonAssetBinding, RibbonTitleBinding, TimeRemainingTextBinding, ShowRemainingPurchases,
         ShowPurchaseLimitWarning, RemainingPurchases, Buy, OnInfoButtonClick, _enoughColor, _notEnoughColor);

static bool IsMaterial(const std::shared_ptr<GIModel>& item) {
  return std::dynamic_pointer_cast<GIMaterial>(item) != nullptr;
}

void StoreProductViewModel::Initialize() { ListenWhileShown<&StoreProductViewModel::HandleItems>(this); }

void StoreProductViewModel::OnShow() {
  ViewModelOf::OnShow();
  Draw();
}
void StoreProductViewModel::OnHide() {
  _clock.Clear();
  ViewModelOf::OnHide();
}

void StoreProductViewModel::Draw() {
  _card = _data ? The<StoreFacade>()->FromStoreProduct(_data) : nullptr;
  if (!_card || !_data->BaseProduct()) return ClearBindings();
  const auto goods = _data->BaseProduct()->PurchasedItems();
  const auto reward = goods.empty() ? nullptr : The<GameItemFacade>()->GetGameItemById(goods[0].ItemId);
  NameBinding = _card->Name;
  Description = _card->Description;
  ShowDescription = !_card->Description.empty();
  BackgroundBinding = _card->BackgroundAssetPath;
  ShopGenericIconPath = _card->MainIconAssetPath;
  ProductIcon = _card;
  NotificationBadge = InGameNotificationUtils::FormatSingle(_card->NotificationValue);
  RewardAmountBinding = StoreProductViewData::WithCommas(_card->RewardAmount);
  ShowRewardAmountBinding = reward && !ShowDescription;
  RewardAmountIconBinding = ShowRewardAmountBinding ? reward : nullptr;
  IsRewardAMaterial = ShowRewardAmountBinding && IsMaterial(reward);
  DrawPrice();
  DrawOffer();
}

void StoreProductViewModel::DrawPrice() {
  // For a material the text also says how much the player has: 12 / 30.
  CostBinding = StoreProductViewData::WithCommas(_card->CostAmount);
  CostIconBinding = _card->CostItem;
  IsCostAMaterial = IsMaterial(_card->CostItem);
  EnoughResourcesTextColorBinding = !IsCostAMaterial || _card->CanPurchaseFunc() ? _enoughColor : _notEnoughColor;
  IsTransactionProduct = _card->ProductType == StoreProductType::TransactionProduct;
  const auto configuration = Engine::Resources::Load<StoreProductConfiguration>(
      IsTransactionProduct ? StoreProductConfiguration::TransactionPath : StoreProductConfiguration::ConversionPath);
  ButtonBody = configuration ? configuration->ButtonBody : nullptr;
  ButtonHolder = configuration ? configuration->ButtonHolder : nullptr;
  IsFreeProduct = _card->IsVideoRewardOffer || The<StoreFacade>()->IsFree(*_data->BaseProduct(), _data.get());
  FreeButtonTitle = _card->IsVideoRewardOffer ? VideoButtonText()
                    : IsFreeProduct           ? Localized("storelink_free_buy_button")
                                              : "";
  OriginalPriceTextBinding = _card->OriginalPrice;
  ShowOriginalPrice = !_card->OriginalPrice.empty();
}

void StoreProductViewModel::DrawOffer() {
  ShowTopBadgeBinding = !_card->BadgeText.empty() || !_card->BadgeAssetPath.empty();
  TopBadgeAssetPath = _card->BadgeAssetPath;
  TopBadgeTextBinding = _card->BadgeText;
  ShowPromoRibbonBinding = !_card->RibbonAssetPath.empty();
  RibbonAssetBinding = _card->RibbonAssetPath;
  RibbonTitleBinding = _card->RibbonText;
  RemainingPurchases = std::max(_card->RemainingPurchases, 0);
  ShowRemainingPurchases = RemainingPurchases > 0;
  ShowPurchaseLimitWarning = StoreOffers::IsSoldOut(*_data);
  BuyButtonInteractive = !ShowPurchaseLimitWarning;
  const int32_t secondsLeft = _card->GetOfferRemainingTimeFunc ? _card->GetOfferRemainingTimeFunc() : 0;
  ShowTimeRemainingBinding = secondsLeft > 0;
  if (ShowTimeRemainingBinding) {
    _clock.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t{1000} * secondsLeft);
  } else {
    _clock.Clear();
    TimeRemainingTextBinding = "";
  }
}

void StoreProductViewModel::Buy() {
  if (_card) Quib::Buy(_card);
}
void StoreProductViewModel::OnInfoButtonClick() {
  if (_data) The<InfoButtonFacade>()->ShowInfoPopup(_data);
}

}  // namespace Quib
