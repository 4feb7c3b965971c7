#include "source/Features/Gadgets/Details/GadgetUnequipConfirmationPopupViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetUnequipConfirmationPopupViewModel, InitializableViewModel, RemoveButtonText, UnequipCost,
         OtherUnequipCost, HasOtherCost, PayToUnequipIcon, OtherPayToUnequipIcon, OnConfirmButtonClick,
         OnCancelButtonClick);

void GadgetUnequipConfirmationPopupViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  RemoveButtonText = Localized(_data->IsSwitch ? "btn_remove_equip" : "btn_remove");
  const auto show = [this](size_t part, auto& cost, auto& icon) {
    if (part >= _data->Price.size()) return;
    cost = StringUtils::ToUnitPresentationCommaOnly(_data->Price[part].Amount);
    icon = The<GameItemFacade>()->GetModelById(_data->Price[part].ItemId);
  };
  show(0, UnequipCost, PayToUnequipIcon);
  show(1, OtherUnequipCost, OtherPayToUnequipIcon);
  HasOtherCost = _data->Price.size() > 1;
}

// Clearing `_data` makes a second tap do nothing.
void GadgetUnequipConfirmationPopupViewModel::OnConfirmButtonClick() {
  if (const auto data = std::exchange(_data, nullptr)) data->OnGadgetUnequipConfirm.Raise();
  OnCancelButtonClick();
}
void GadgetUnequipConfirmationPopupViewModel::OnCancelButtonClick() { ClosePopup(*this); }

}  // namespace Quib
