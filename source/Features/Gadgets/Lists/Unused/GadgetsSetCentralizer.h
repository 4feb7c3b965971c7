#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"
#include "source/Features/Gadgets/Lists/GadgetSetItemViewModel.h"

namespace Quib {

// Scrolls a bar of sets to the one whose gadgets are listed.
class GadgetsSetCentralizer : public GenericScrollRectItemCentralizerComponent<GadgetSetItemViewModel> {
 protected:
  bool Evaluate(const GadgetSetItemViewModel& item) const override { return item.PressedTrigger; }
  DESCRIBED(GadgetsSetCentralizer)
};

}  // namespace Quib
