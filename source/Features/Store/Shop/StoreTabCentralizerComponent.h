#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"

namespace Quib {

class StoreTabViewModel;

// Scrolls the shop's tabs to the open one, which may be far to the right if the shop was opened by a link.
class StoreTabCentralizerComponent : public GenericScrollRectItemCentralizerComponent<StoreTabViewModel> {
  bool Evaluate(const StoreTabViewModel& tab) const override;
  DESCRIBED(StoreTabCentralizerComponent)
};

}  // namespace Quib
