#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Goals/BattlePassInfo.h"

namespace Quib {

class GIModel;
struct PurchasingServiceInitializedMessage;

// Two offers of the premium battle pass, side by side.
class BattlePassOffersPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> PopupTitle;
  PropertyBinding<std::string> Offer1Title, Offer1Description, Offer1ImageUrl, Offer1Price;
  PropertyBinding<std::string> Offer2Title, Offer2Description, Offer2ImageUrl, Offer2Price;
  PropertyBinding<bool> Offer1HasCostItem, Offer2HasCostItem;  // false: it is free, or paid with money or a video
  PropertyBinding<std::shared_ptr<GIModel>> Offer1CostItem, Offer2CostItem;
  PropertyBinding<Engine::Color> RibbonColor;

  void Initialize() override;
  void OnShow() override;
  void OnBuyButtonClicked1() { Buy(_first); }
  void OnBuyButtonClicked2() { Buy(_second); }
  void OnCloseButtonClicked();

 private:
  using Offer = std::shared_ptr<BattlePassOffer>;

  void HandleStore(const PurchasingServiceInitializedMessage&) { ShowPrices(); }
  void ShowPrices();
  void Buy(const Offer& offer);
  void BuyUnlessPremium(const std::shared_ptr<StoreProduct>& product);
  void HandleBought(bool isBought);

  Offer _first, _second;
  int64_t _end = 0;  // of the season whose pass they sell
  DESCRIBED(BattlePassOffersPopupViewModel)
};

}  // namespace Quib
