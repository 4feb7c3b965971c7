#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

class GIModel;
class StoreProductViewData;
struct InventoryItemsMessage;

// A product on the screen of the older store.
class StoreProductViewModel : public ViewModelOf<StoreProduct> {
 public:
  PropertyBinding<std::string> NameBinding, Description;
  PropertyBinding<std::string> BackgroundBinding, ShopGenericIconPath;  // paths into the content's bundles
  PropertyBinding<std::shared_ptr<StoreProductViewData>> ProductIcon;   // for a ProductPictureBinding
  PropertyBinding<bool> ShowDescription;
  PropertyBinding<std::vector<std::string>> NotificationBadge;

  PropertyBinding<std::string> RewardAmountBinding;
  PropertyBinding<std::shared_ptr<GIModel>> RewardAmountIconBinding;
  PropertyBinding<bool> ShowRewardAmountBinding, IsRewardAMaterial;

  PropertyBinding<std::string> CostBinding, FreeButtonTitle, OriginalPriceTextBinding;
  PropertyBinding<std::shared_ptr<GIModel>> CostIconBinding;
  PropertyBinding<Engine::Color> EnoughResourcesTextColorBinding;
  PropertyBinding<bool> IsCostAMaterial, IsTransactionProduct, IsFreeProduct, BuyButtonInteractive, ShowOriginalPrice;

  PropertyBinding<Engine::Ref<Engine::Sprite>> ButtonBody, ButtonHolder;  // the plate on which the price stands

  // ---- Only for an offer
  PropertyBinding<bool> ShowTopBadgeBinding, ShowPromoRibbonBinding, ShowTimeRemainingBinding;
  PropertyBinding<std::string> TopBadgeAssetPath, TopBadgeTextBinding, RibbonAssetBinding, RibbonTitleBinding,
      TimeRemainingTextBinding;
  // The warning is shown when the player has bought the last one.
  PropertyBinding<bool> ShowRemainingPurchases, ShowPurchaseLimitWarning;
  PropertyBinding<int32_t> RemainingPurchases;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void Buy();
  void OnInfoButtonClick();

 private:
  void HandleItems(const InventoryItemsMessage&) { Draw(); }
  void Draw();
  void DrawPrice();
  void DrawOffer();

  Engine::Color _enoughColor{1, 1, 1, 1}, _notEnoughColor{1, 0, 0, 1};
  std::shared_ptr<StoreProductViewData> _card;  // the product's data; null: the product isn't for sale now
  ServerCountdown _clock{TimeRemainingTextBinding};
  DESCRIBED(StoreProductViewModel)
};

}  // namespace Quib
