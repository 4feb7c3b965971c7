#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"

namespace Quib {

class StoreTabViewModel;

// Lets the shop's tabs glide to the chosen one: a shop opened from elsewhere may lie far to the right.
class StoreTabCentralizerComponent : public GenericScrollRectItemCentralizerComponent<StoreTabViewModel> {
  bool Evaluate(const StoreTabViewModel& tab) const override;
  DESCRIBED(StoreTabCentralizerComponent)
};

}  // namespace Quib
