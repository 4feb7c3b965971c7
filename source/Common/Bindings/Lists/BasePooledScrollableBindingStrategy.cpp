#include "source/Common/Bindings/Lists/BasePooledScrollableBindingStrategy.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/ui/Layout.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Bindings/ListItem.h"
#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Common/Bindings/QuibScrollRect.h"

namespace Quib {

static constexpr float _nearEnd = 0.3f;  // of the way that the content can scroll

void BasePooledScrollableBindingStrategy::Init(QuibScrollRect& scrollRect, Engine::UiRect& itemsParent,
                                               PooledScrollableBindingBase& binding) {
  _scrollRect = scrollRect;
  _binding = binding;
  scrollRect.Changed.Add(Engine::Bind<&BasePooledScrollableBindingStrategy::OnScrollRectValueChanged>(this));
  binding.ViewModelTemplate->Owner().SetActive(false);
  for (int32_t i = 0; i < binding.MaximumItemsActive; ++i) {
    _itemViewModelPool.emplace_back(Engine::Copy(binding.ViewModelTemplate, itemsParent.Owner()));
  }
}

void BasePooledScrollableBindingStrategy::OnEnable() {
  if (std::exchange(_moveToEndOnEnable, false)) MoveToEnd();
}

void BasePooledScrollableBindingStrategy::OnHide() {
  for (const auto& view : std::vector(ActiveItemViewModelList)) NotifyItem(*view, &ViewModel::OnHide);
}

void BasePooledScrollableBindingStrategy::SetValue(const Engine::Any& value) {
  _values.push_back(value);
  ShowValues();
}

void BasePooledScrollableBindingStrategy::ShowValues() {
  while (!_isHandlingPoolCycling && !_values.empty()) {
    const Engine::Any value = std::move(_values.front());
    _values.erase(_values.begin());
    ShowValue(value);
  }
}

void BasePooledScrollableBindingStrategy::ShowValue(const Engine::Any& value) {
  const Engine::Finally end = StartShowing();
  if (_binding->IsItemList(value)) {
    Engine::ValueList items;
    items.reserve(value.Count());
    value.Table()->Each(value.Data(), [&](const Engine::Any&, const Engine::Any& item) { items.push_back(item); });
    InitializeList(std::move(items));
  } else if (_binding->IsItem(value)) {
    AddItem(value);
  }
}

Engine::Ref<ViewModel> BasePooledScrollableBindingStrategy::FindViewOf(const Engine::Any& item) const {
  for (size_t i = 0; i < ActiveItemViewModelList.size(); ++i) {
    if (_allItems[size_t(_topItemIndex) + i] == item) return ActiveItemViewModelList[i];
  }
  return {};
}

bool BasePooledScrollableBindingStrategy::StartsAtEnd() const {
  return _binding->ScrollStartingPosition ==
         (_axis == 0 ? EPooledScrollingStartPosition::Right : EPooledScrollingStartPosition::Bottom);
}

// ---- The content

Engine::UiRect& BasePooledScrollableBindingStrategy::Content() const { return *_scrollRect->Content; }

float BasePooledScrollableBindingStrategy::HiddenLength() const {
  const Engine::UiRect& view = _scrollRect->Viewport ? *_scrollRect->Viewport : _scrollRect->GetRect();
  return Along(Content().Size()) - Along(view.Size());
}

void BasePooledScrollableBindingStrategy::SetPivot(float pivot) {
  Engine::UiRect& content = Content();
  if (Along(content.Pivot) == pivot) return;
  const Engine::Vector2 low = content.OffsetMin();
  const Engine::Vector2 high = content.OffsetMax();
  (_axis == 0 ? content.Pivot.X : content.Pivot.Y) = pivot;
  content.SetOffsetMin(low);
  content.SetOffsetMax(high);
}

int32_t BasePooledScrollableBindingStrategy::GetScreenItemsCount() const {
  const float view = Along(_scrollRect->GetRect().Size());
  const float item = Along(_binding->ViewModelTemplate->Owner().Find<Engine::UiRect>()->Size());
  return int32_t(std::ceil(view / std::max(item, 1.0f)));
}

// ---- A new list

void BasePooledScrollableBindingStrategy::Clear(bool disableElements) {
  _allItems.clear();
  for (const auto& view : ActiveItemViewModelList) {
    if (disableElements) view->Owner().SetActive(false);
    _itemViewModelPool.push_back(view);
  }
  ActiveItemViewModelList.clear();
}

BoundIndices BasePooledScrollableBindingStrategy::GetStartEndIndices(const Engine::ValueList& items) {
  const int32_t last = int32_t(items.size()) - 1;
  const int32_t distance = _binding->MaximumItemsActive - 1;  // from the first view to the last
  if (StartsAtEnd()) return {last, std::max(last - distance, 0), -1};
  return {0, std::min(distance, last), 1};
}

void BasePooledScrollableBindingStrategy::InitializeList(Engine::ValueList items) {
  Morvent::EventProxy::StopCoroutine(_settling);
  _settling = Morvent::EventProxy::StartCoroutine(ReenableCycling());
  Clear(items.empty() || _axis == 0);  // the views of a column that are needed again stay active
  _allItems = std::move(items);
  if (!_allItems.empty()) ShowWindow(GetStartEndIndices(_allItems));
  for (const auto& view : _itemViewModelPool) view->Owner().SetActive(false);
  SetFixedItemAsFirstSibling();
  SetTemplateItemAsFirstOrSecond();
}

void BasePooledScrollableBindingStrategy::ShowWindow(const BoundIndices& bounds) {
  _topItemIndex = std::min(bounds.StartItemIndex, bounds.EndItemIndex);
  _botItemIndex = std::max(bounds.StartItemIndex, bounds.EndItemIndex);
  for (int32_t i = bounds.StartItemIndex; i != bounds.EndItemIndex + bounds.Increment; i += bounds.Increment) {
    const Engine::Ref<ViewModel> view = TakeView();
    NotifyItem(*view, &ViewModel::SetData, _allItems[size_t(i)]);
    NotifyItem(*view, &ViewModel::OnShow);
    InsertView(view, !StartsAtEnd());
  }
  if (StartsAtEnd()) MoveToEnd();
}

Engine::Routine BasePooledScrollableBindingStrategy::ReenableCycling() {
  for (int32_t frame = 0; frame < 3; ++frame) co_await Engine::NextFrame();
}

Engine::Ref<ViewModel> BasePooledScrollableBindingStrategy::TakeView() {
  if (_itemViewModelPool.empty()) return Engine::Copy(_binding->ViewModelTemplate, Content().Owner());
  const Engine::Ref<ViewModel> view = _itemViewModelPool.back();
  _itemViewModelPool.pop_back();
  return view;
}

void BasePooledScrollableBindingStrategy::InsertView(const Engine::Ref<ViewModel>& view, bool atEnd) {
  Engine::SceneObject& object = view->Owner();
  object.SetSiblingIndex(atEnd ? std::numeric_limits<int32_t>::max() : 0);
  ActiveItemViewModelList.insert(atEnd ? ActiveItemViewModelList.end() : ActiveItemViewModelList.begin(), view);
  object.SetActive(true);
}

// ---- Scrolling

void BasePooledScrollableBindingStrategy::OnScrollRectValueChanged(Engine::Vector2 position) {
  if (_isHandlingPoolCycling || _settling.IsRunning() || !HandleCycling(position)) return;
  if (_scrollRect) _scrollRect->ContinueDrag();
  SetFixedItemAsFirstSibling();
  SetTemplateItemAsFirstOrSecond();
}

bool BasePooledScrollableBindingStrategy::HasMore(bool atEnd) const {
  if (ActiveItemViewModelList.empty()) return false;
  return atEnd ? _botItemIndex < int32_t(_allItems.size()) - 1 : _topItemIndex > 0;
}

bool BasePooledScrollableBindingStrategy::ShouldCycle(bool toEnd, Engine::Vector2 position) {
  const float left = DistanceToEnd(position);
  return HasMore(toEnd) && (toEnd ? left < _nearEnd : left > 1 - _nearEnd);
}

bool BasePooledScrollableBindingStrategy::HandleCycling(Engine::Vector2 position) {
  return Cycle(false, position) || Cycle(true, position);
}

bool BasePooledScrollableBindingStrategy::Cycle(bool toEnd, Engine::Vector2 position) {
  const auto shouldGoOn = [&] {
    const bool isFree = !_itemViewModelPool.empty() || HiddenLength() > 0;  // otherwise all views are visible
    return ShouldCycle(toEnd, position) && HasMore(toEnd) && isFree;
  };
  if (!shouldGoOn()) return false;
  const Engine::Finally end = StartShowing();
  HoldEnd(!toEnd);
  do {
    const float freed = ShowNext(toEnd, true);
    if (freed == 0) {  // the content has grown: its end may be far away now
      Engine::LayoutNow();
      position = _scrollRect->Place();
    } else {
      float& place = _axis == 0 ? position.X : position.Y;
      place += (toEnd == (_axis == 0) ? -freed : freed) / HiddenLength();
    }
    _scrollRect->SetPlace(position);
  } while (shouldGoOn());
  return true;
}

void BasePooledScrollableBindingStrategy::ShowSpareViews() {
  const Engine::Finally end = StartShowing();
  for (const bool atEnd : {true, false}) {
    HoldEnd(!atEnd);
    while (!_itemViewModelPool.empty() && HasMore(atEnd)) ShowNext(atEnd, true);
    Engine::LayoutNow();  // before the other end is held
  }
}

// Fixes this end of the content, whatever the sizes of the views that are added at the other end.
void BasePooledScrollableBindingStrategy::HoldEnd(bool isEnd) { SetPivot(isEnd == (_axis == 0) ? 1 : 0); }

// Shows the next item with a view from the pool, or else with the view from the other end. Then it returns the length
// that has become free there.
float BasePooledScrollableBindingStrategy::ShowNext(bool atEnd, bool isRecycled) {
  float freed = 0;
  Engine::Ref<ViewModel> view;
  const int32_t index = atEnd ? ++_botItemIndex : --_topItemIndex;
  if (_itemViewModelPool.empty() && !ActiveItemViewModelList.empty()) {
    const auto other = atEnd ? ActiveItemViewModelList.begin() : std::prev(ActiveItemViewModelList.end());
    view = *other;
    ActiveItemViewModelList.erase(other);
    atEnd ? ++_topItemIndex : --_botItemIndex;
    const Engine::Ref<Engine::LayoutGroup> layout = Content().Owner().Find<Engine::LayoutGroup>();
    freed = Along(view->Owner().Find<Engine::UiRect>()->Size()) + (layout ? Along(layout->Spacing) : 0);
  } else {
    view = TakeView();
  }
  view->Owner().SetActive(false);
  const bool shouldNotify = _axis == 0 && _binding->AlwaysCallOnShowWhenRecycle;
  if (shouldNotify && isRecycled) NotifyItem(*view, &ViewModel::OnHide);
  NotifyItem(*view, &ViewModel::SetData, _allItems[size_t(index)]);
  if (shouldNotify) NotifyItem(*view, &ViewModel::OnShow);
  InsertView(view, atEnd);
  return freed;
}

Engine::Finally BasePooledScrollableBindingStrategy::StartShowing() {
  _isHandlingPoolCycling = true;
  return Engine::Finally(Engine::Bind(this, [this] {
    _isHandlingPoolCycling = false;
    ShowValues();
  }));
}

static bool HasFixedFirstItem(const PooledScrollableBindingBase& binding) {
  return binding.FixedFirstItem && (binding.FixedFirstItem->IsActiveInScene() || binding.FixedMiddleItem);
}

void BasePooledScrollableBindingStrategy::SetFixedItemAsFirstSibling() {
  if (HasFixedFirstItem(*_binding)) _binding->FixedFirstItem->SetSiblingIndex(0);
}

void BasePooledScrollableBindingStrategy::SetTemplateItemAsFirstOrSecond() {
  if (!_binding->ViewModelTemplate) return;
  Engine::SceneObject& elementTemplate = _binding->ViewModelTemplate->Owner();
  if (HasFixedFirstItem(*_binding)) {
    elementTemplate.SetSiblingIndex(1);
  } else if (_binding->FixedMiddleItem) {
    elementTemplate.SetSiblingIndex(0);
  }
}

// ---- One more item

void BasePooledScrollableBindingStrategy::AddItem(const Engine::Any& item) {
  Engine::LayoutNow();  // for HiddenLength, because the list may have changed in this frame
  _allItems.push_back(item);
  const size_t shown = ActiveItemViewModelList.size();
  if (shown == 0) {  // the indices are still those of the last list
    _topItemIndex = 0;
    _botItemIndex = -1;
  }
  const bool isWatchingEnd = shown == 0 || (StartsAtEnd() && DistanceToEnd(_scrollRect->Place()) < 1 / float(shown));
  // While all other items are visible, the player can't scroll to the new one.
  const bool isRoomLeft = !_itemViewModelPool.empty() && HiddenLength() <= 0;
  if (!isWatchingEnd && !isRoomLeft) return;
  while (_botItemIndex < int32_t(_allItems.size()) - 1) ShowNext(true, false);
  if (isWatchingEnd) MoveToEnd();
}

void BasePooledScrollableBindingStrategy::MoveToEnd() {
  _moveToEndOnEnable = !_binding->Owner().IsActiveInScene();
  if (_moveToEndOnEnable) return;
  Morvent::EventProxy::StopCoroutine(_movingToEnd);
  _movingToEnd = Morvent::EventProxy::StartCoroutine(MoveToEndCR());
}

// Moves to the end again and again until the layout has made room for all views. The scroll position can't show when
// that is, because the player may already have scrolled away.
Engine::Routine BasePooledScrollableBindingStrategy::MoveToEndCR() {
  co_await Engine::NextFrame();
  for (float length = -1; _scrollRect && HiddenLength() != length;) {
    length = HiddenLength();
    Engine::Vector2 place = _scrollRect->Place();
    (_axis == 0 ? place.X : place.Y) = _axis == 0 ? 1 : 0;
    _scrollRect->Stop();  // it may still be scrolling
    _scrollRect->SetPlace(place);
    co_await Engine::NextFrame();
    co_await Engine::NextFrame();
  }
}

}  // namespace Quib
