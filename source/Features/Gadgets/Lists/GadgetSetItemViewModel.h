#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class GadgetChoice;

// A set in a bar of them.
struct GadgetSetItemContext {
  std::string GadgetSetId, GadgetSetIconPath;
  int32_t GadgetsAmount = 0;  // of it, and of the sets based on it, in the list beside the bar
  bool operator==(const GadgetSetItemContext&) const = default;
};

// Lists its gadgets alone. What it gives is told at the first tap, and no more at the next one.
class GadgetSetItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<int32_t> GadgetsAmount;
  PropertyBinding<bool> HasGadgetsOfThisSet;
  PropertyBinding<bool> NormalTrigger, PressedTrigger;  // of two one: it is not, or it is, the set that is listed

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
