#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetsUIHelper.h"

namespace Quib {

class GadgetChoice;

// A set in the bar. A tap lists its gadgets and explains the set; the next tap closes the explanation.
class GadgetSetItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<int32_t> GadgetsAmount;
  PropertyBinding<bool> HasGadgetsOfThisSet;
  PropertyBinding<bool> NormalTrigger, PressedTrigger;  // one at a time: whether the set's gadgets are listed

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void SelectGadgetSet();

 private:
  void Refresh();

  GadgetSetItemContext _set;
  Engine::Ref<GadgetChoice> _choice;
  DESCRIBED(GadgetSetItemViewModel)
};

}  // namespace Quib
