#include "source/Common/Bindings/Lists/PooledScrollableBindingVerticalStrategy.h"

namespace Quib {

void PooledScrollableBindingVerticalStrategy::OnEnable() {
  if (StartsAtEnd()) SetScrollRectYPivot(0);
  BasePooledScrollableBindingStrategy::OnEnable();
}

BoundIndices PooledScrollableBindingVerticalStrategy::GetStartEndIndices(const Engine::ValueList& items) {
  SetScrollRectYPivot(StartsAtEnd() ? 0 : 1);
  return BasePooledScrollableBindingStrategy::GetStartEndIndices(items);
}

bool PooledScrollableBindingVerticalStrategy::ShouldCycleItemsUp(Engine::Vector2 position) {
  return BasePooledScrollableBindingStrategy::ShouldCycle(false, position);
}

bool PooledScrollableBindingVerticalStrategy::ShouldCycleItemsDown(Engine::Vector2 position) {
  return BasePooledScrollableBindingStrategy::ShouldCycle(true, position);
}

bool PooledScrollableBindingVerticalStrategy::ShouldCycle(bool toEnd, Engine::Vector2 position) {
  return toEnd ? ShouldCycleItemsDown(position) : ShouldCycleItemsUp(position);
}

}  // namespace Quib
