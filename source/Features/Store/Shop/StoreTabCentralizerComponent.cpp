#include "source/Features/Store/Shop/StoreTabCentralizerComponent.h"

#include "source/Features/Store/Shop/StoreTabViewModel.h"

namespace Quib {

DESCRIBE(StoreTabCentralizerComponent, ScrollRectItemCentralizer);

bool StoreTabCentralizerComponent::Evaluate(const StoreTabViewModel& tab) const { return tab.SelectedStoreToggle; }

}  // namespace Quib
