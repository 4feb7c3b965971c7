#include "source/Features/Gadgets/Lists/GadgetSetItemViewModel.h"

#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/SetIfChanged.h"

namespace Quib {

DESCRIBE(GadgetSetItemViewModel, ViewModel, GadgetSetIconPath, GadgetsAmount, HasGadgetsOfThisSet, NormalTrigger,
         PressedTrigger, SelectGadgetSet);

void GadgetSetItemViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _choice = Owner().FindAbove<GadgetChoice>();
  _choice->OnChanged.Add(Engine::Bind<&GadgetSetItemViewModel::Refresh>(this));
}

void GadgetSetItemViewModel::SetData(const Engine::Any& data) {
  const auto* set = data.As<GadgetSetItemContext>();
  _set = set ? *set : GadgetSetItemContext();
  Refresh();
}
void GadgetSetItemViewModel::Refresh() {
  SetIfChanged(GadgetSetIconPath, _set.GadgetSetIconPath);
  GadgetsAmount = _set.GadgetsAmount;
  HasGadgetsOfThisSet = _set.GadgetsAmount > 0;
  PressedTrigger = !_set.GadgetSetId.empty() && _choice->Set == _set.GadgetSetId;
  NormalTrigger = !PressedTrigger;
}

void GadgetSetItemViewModel::SelectGadgetSet() { _choice->PickSet(_set.GadgetSetId); }

}  // namespace Quib
