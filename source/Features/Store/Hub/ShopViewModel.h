#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/Cards/OfferWallButton.h"
#include "source/Features/Store/PlayerItemStore.h"

namespace Quib {

// All stores that have something to sell, as buttons.
class ShopViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<PlayerItemStore>>> Stores;
  void OnShow() override;
  void OnHide() override;

 private:
  void ShowStores();
  DESCRIBED(ShopViewModel)
};

// Leads into a store, or to the wall of other offers.
class ShopButtonViewModel : public ViewModelOf<PlayerItemStore> {
 public:
  PropertyBinding<std::string> StoreName, Background, TabIcon;
  PropertyBinding<std::shared_ptr<PlayerItemStore>> Store;
  PropertyBinding<bool> IsOffweWall, ShowLoadingWheel;
  PropertyBinding<std::vector<std::string>> NotificationBadge;

  void OnShow() override;
  void OnHide() override;
  void GoToShop();

 private:
  OfferWallButton _offerWall{ShowLoadingWheel};
  DESCRIBED(ShopButtonViewModel)
};

}  // namespace Quib
