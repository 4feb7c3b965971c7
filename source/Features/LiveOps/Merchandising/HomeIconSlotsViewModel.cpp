#include "source/Features/LiveOps/Merchandising/HomeIconSlotsViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = HomeIconSlotsViewModel;

DESCRIBE(HomeIconSlotsViewModel, ViewModel, ShowBackground, MerchandisingList);

void HomeIconSlotsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&Self::HandleEvents, &Self::HandleStore, &Self::HandleSlots>(this);
}
void HomeIconSlotsViewModel::OnShow() {
  ViewModel::OnShow();
  MerchandisingList = Icons();  // cleared, so that icons that stay load their pictures again
  UpdateData();
}

void HomeIconSlotsViewModel::UpdateData() {
  const auto events = The<LiveOpsEventFacade>();
  if (!events->IsProductItemsReady()) return;
  Icons icons = The<InAppMessageService>()->GetHomeIcons();
  for (auto& icon : events->GetHomeIcons()) icons.push_back(std::move(icon));
  Show(std::move(icons));
}
void HomeIconSlotsViewModel::Show(Icons icons) {
  ShowBackground = !icons.empty();
  if (icons != MerchandisingList.Value()) MerchandisingList = std::move(icons);
}

void HomeIconSlotsViewModel::HandleSlots(const UpdateMerchandisingSlotsMessage& message) {
  if (message.OfferId.empty()) return UpdateData();
  Icons icons = MerchandisingList.Value();
  const auto sold = std::ranges::find(icons, message.OfferId, [](const auto& icon) { return icon->Id(); });
  if (sold == icons.end()) return;
  icons.erase(sold);
  Show(std::move(icons));
}

}  // namespace Quib
