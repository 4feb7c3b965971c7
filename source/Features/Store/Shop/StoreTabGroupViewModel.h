#pragma once

#include "source/Features/Store/Shop/FadingListViewModel.h"

namespace Quib {

class StoreViewData;

// The tabs of the shop, and which of them is open.
class StoreTabGroupViewModel : public FadingListViewModel {
 public:
  using Tabs = std::vector<std::shared_ptr<StoreViewData>>;

  PropertyBinding<Tabs> StoreTabs;

  void OnShow() override;
  void OnHide() override;
  void SetStoreTabs(Tabs tabs, bool fades);
  void ToggleStoreTab(const std::string& storeId);

 private:
  void ShowElements() override { StoreTabs.ForceBindingNotification(); }
  DESCRIBED(StoreTabGroupViewModel)
};

}  // namespace Quib
