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

// Places the fixed item beside the view of its neighbour. Its index can't be counted, because the children include the
// unused views of the pool.
void PooledScrollableBindingHorizontalStrategy::SetMiddleItemAsIndexPoint() {
  if (!_binding->FixedMiddleItem || ActiveItemViewModelList.empty()) return;
  Engine::SceneObject& fixedItem = *_binding->FixedMiddleItem;
  int32_t place = std::numeric_limits<int32_t>::max();
  if (_middleItemIndex <= _botItemIndex) {
    place = ActiveItemViewModelList[size_t(std::max(0, _middleItemIndex - _topItemIndex))]->Owner().SiblingIndex();
    if (fixedItem.SiblingIndex() < place) --place;  // the others move up when it leaves its old place
  }
  fixedItem.SetSiblingIndex(place);
}

}  // namespace Quib
