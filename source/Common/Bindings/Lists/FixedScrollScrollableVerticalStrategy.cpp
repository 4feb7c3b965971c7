#include "source/Common/Bindings/Lists/FixedScrollScrollableVerticalStrategy.h"

#include <algorithm>

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"

namespace Quib {

void FixedScrollScrollableVerticalStrategy::OnDisable() {
  PooledScrollableBindingVerticalStrategy::OnDisable();
  _keepScrollPosition = false;
}

BoundIndices FixedScrollScrollableVerticalStrategy::GetStartEndIndices(const Engine::ValueList& items) {
  const BoundIndices initial = PooledScrollableBindingVerticalStrategy::GetStartEndIndices(items);
  const int32_t last = int32_t(items.size()) - 1;
  const bool isKept = std::exchange(_keepScrollPosition, true) && last + 1 >= _botItemIndex;
  if (!isKept) return initial;
  const int32_t distance = _binding->MaximumItemsActive - 1;  // from the first view to the last
  // If the last list was short, this one still needs enough views for scrolling.
  const int32_t start = std::min(StartsAtEnd() ? std::max(_botItemIndex, distance) : _topItemIndex, last);
  const int32_t end = StartsAtEnd() ? std::max(start - distance, 0) : std::min(start + distance, last);
  return {start, end, initial.Increment};
}

}  // namespace Quib
