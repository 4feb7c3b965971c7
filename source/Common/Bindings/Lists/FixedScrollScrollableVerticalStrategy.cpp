#include "source/Common/Bindings/Lists/FixedScrollScrollableVerticalStrategy.h"

#include <algorithm>

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"

namespace Quib {

void FixedScrollScrollableVerticalStrategy::OnDisable() {
  PooledScrollableBindingVerticalStrategy::OnDisable();
  _keepScrollPosition = false;
}

BoundIndices FixedScrollScrollableVerticalStrategy::GetStartEndIndices(const Engine::ValueList& items) {
  const BoundIndices anew = PooledScrollableBindingVerticalStrategy::GetStartEndIndices(items);
  const int32_t last = int32_t(items.size()) - 1;
  const bool isKept = std::exchange(_keepScrollPosition, true) && last + 1 >= _botItemIndex;
  if (!isKept) return anew;
  const int32_t most = _binding->MaximumItemsActive - 1;
  // If the last list was short, this one still needs enough views for scrolling.
  const int32_t start = std::min(StartsAtEnd() ? std::max(_botItemIndex, most) : _topItemIndex, last);
  return {start, StartsAtEnd() ? std::max(start - most, 0) : std::min(start + most, last), anew.Increment};
}

}  // namespace Quib
