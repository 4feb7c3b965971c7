#include "source/Features/Store/Shop/StoreTabGroupViewModel.h"

#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreViewData.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreTabGroupViewModel, FadingListViewModel, StoreTabs);

void StoreTabGroupViewModel::OnShow() {
  FadingListViewModel::OnShow();
  InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::OpenStore);
  The<ShopFacade>()->TrackShopEvent("open_shop");
}
void StoreTabGroupViewModel::OnHide() {
  The<ShopFacade>()->TrackShopEvent("close_shop");
  StoreTabs = Tabs();
  FadingListViewModel::OnHide();
}

void StoreTabGroupViewModel::SetStoreTabs(Tabs tabs, bool fades) {
  for (const auto& before : StoreTabs.Value()) {  // the open tab stays selected, and its opening isn't tracked again
    for (const auto& tab : tabs) tab->IsSelected |= before->IsSelected && tab->StoreId == before->StoreId;
  }
  StoreTabs.Edit() = std::move(tabs);
  Change(fades);
}

void StoreTabGroupViewModel::ToggleStoreTab(const std::string& storeId) {
  const Tabs tabs = StoreTabs;  // copied, because a listener may replace the list
  for (const auto& tab : tabs) {
    if (tab->StoreId == storeId) {
      tab->SelectStore();
    } else {
      tab->DeselectStore();
    }
  }
}

}  // namespace Quib
