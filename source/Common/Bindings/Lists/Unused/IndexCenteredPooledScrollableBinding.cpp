#include "source/Common/Bindings/Lists/Unused/IndexCenteredPooledScrollableBinding.h"

#include <algorithm>

#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(IndexCenteredPooledScrollableBindingBase, PooledScrollableBindingBase, _setupTime);

Engine::Owned<BasePooledScrollableBindingStrategy> IndexCenteredPooledScrollableBindingBase::InstantiateStrategy() {
  if (ScrollOrientation == EPooledScrollingOrientation::Horizontal) {
    throw Engine::NotSupportedError("Only a column can open on a given item.");
  }
  return Engine::MakeOwned<IndexCenteredPooledScrollableBindingVerticalStrategy>(_setupTime);
}

void IndexCenteredPooledScrollableBindingVerticalStrategy::SetValue(const Engine::Any& value) {
  _enableScrollChange = false;
  const auto* data = value.As<BaseListAndIndexData>();
  if (!data) return;
  _targetIndex = data->Index;
  PooledScrollableBindingVerticalStrategy::SetValue(data->UntypedItems());
  Morvent::EventProxy::StartCoroutine(EnableScrollListener());
}

Engine::Routine IndexCenteredPooledScrollableBindingVerticalStrategy::EnableScrollListener() {
  co_await Engine::Seconds(_setupTime);
  _enableScrollChange = true;
  ShowSpareViews();
}

BoundIndices IndexCenteredPooledScrollableBindingVerticalStrategy::GetStartEndIndices(const Engine::ValueList& items) {
  SetScrollRectYPivot(1);
  const int32_t count = int32_t(items.size());
  const int32_t shown = std::clamp(GetScreenItemsCount(), 1, count);
  const int32_t start = std::clamp(_targetIndex - shown / 2, 0, count - shown);
  return {start, start + shown - 1, 1};
}

void IndexCenteredPooledScrollableBindingVerticalStrategy::OnScrollRectValueChanged(Engine::Vector2 position) {
  if (_enableScrollChange) PooledScrollableBindingVerticalStrategy::OnScrollRectValueChanged(position);
}

}  // namespace Quib
