#include "source/Common/Bindings/Lists/PooledScrollableBindingHorizontalStrategy.h"

#include <algorithm>
#include <limits>

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Common/Bindings/QuibScrollRect.h"

namespace Quib {

void PooledScrollableBindingHorizontalStrategy::OnEnable() {
  if (_binding->ScrollStartingPosition == EPooledScrollingStartPosition::Left) SetPivot(0);
  if (_binding->FixedMiddleItem && _binding->FixedMiddleItem->IsActiveInScene()) HandleCycling(_scrollRect->Place());
  BasePooledScrollableBindingStrategy::OnEnable();
}

void PooledScrollableBindingHorizontalStrategy::InitializeList(Engine::ValueList items) {
  if (CanResetScrollRect() && !items.empty()) ResetScrollRect();
  BasePooledScrollableBindingStrategy::InitializeList(std::move(items));
  if (!AllItems().empty()) SetMiddleItemAsIndexPoint();
}

void PooledScrollableBindingHorizontalStrategy::ResetScrollRect() {
  const float start = StartsAtEnd() ? 1 : 0;
  SetPivot(start);
  _scrollRect->SetPlace({start, _scrollRect->Place().Y});
}

bool PooledScrollableBindingHorizontalStrategy::HandleCycling(Engine::Vector2 position) {
  const bool hasMoved = BasePooledScrollableBindingStrategy::HandleCycling(position);
  SetMiddleItemAsIndexPoint();
  return hasMoved;
}

// The children are: the fixed first item, the template, the views.
void PooledScrollableBindingHorizontalStrategy::SetMiddleItemAsIndexPoint() {
  if (!_binding->FixedMiddleItem) return;
  const int32_t before = (_binding->FixedFirstItem ? 1 : 0) + (_binding->ViewModelTemplate ? 1 : 0);
  const bool isBehind = _middleItemIndex > _botItemIndex;
  _binding->FixedMiddleItem->SetSiblingIndex(isBehind ? std::numeric_limits<int32_t>::max()
                                                      : std::max(0, _middleItemIndex - _topItemIndex) + before);
}

}  // namespace Quib
