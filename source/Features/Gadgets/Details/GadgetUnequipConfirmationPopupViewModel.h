#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

class GIModel;

// The context of the popup that asks whether to take off a gadget for its price.
struct GadgetUnequipConfirmationData {
  std::vector<GIQuantifiedGameItemReference> Price;  // in one or two different items
  bool IsSwitch = false;                             // another gadget replaces it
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
