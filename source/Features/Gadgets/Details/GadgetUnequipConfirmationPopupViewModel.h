#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

class GIModel;

// The question whether a gadget shall come off for that price. The context of its popup.
struct GadgetUnequipConfirmationData {
  std::vector<GIQuantifiedGameItemReference> Price;  // one or two kinds of goods
  bool IsSwitch = false;                             // another gadget takes its place
  Engine::Event<> OnGadgetUnequipConfirm;

  GadgetUnequipConfirmationData(std::vector<GIQuantifiedGameItemReference> price, bool isSwitch)
      : Price(std::move(price)), IsSwitch(isSwitch) {}
};

class GadgetUnequipConfirmationPopupViewModel : public ViewModelOf<GadgetUnequipConfirmationData> {
 public:
  PropertyBinding<std::string> RemoveButtonText;
  PropertyBinding<std::string> UnequipCost, OtherUnequipCost;
  PropertyBinding<bool> HasOtherCost;
  PropertyBinding<std::shared_ptr<GIModel>> PayToUnequipIcon, OtherPayToUnequipIcon;

  void OnShow() override;
  void OnConfirmButtonClick();
  void OnCancelButtonClick();
  DESCRIBED(GadgetUnequipConfirmationPopupViewModel)
};

}  // namespace Quib
