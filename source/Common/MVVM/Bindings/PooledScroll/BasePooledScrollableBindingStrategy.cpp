/*
 * Shows a long list in a scroll view with a limited number of item views. _allItems holds every
 * item, ActiveItemViewModelList the views of those from _topItemIndex to _botItemIndex, both
 * included, and _itemViewModelPool the spare views. After Init, InitializeList fills this window,
 * and scroll events move it through HandleCycling, which reuses views and corrects the scroll
 * place. An _axis of 0 means a row, whose end is at place 1. Otherwise it is a column, whose end
 * is at place 0.
 */
#include "source/Common/MVVM/Bindings/PooledScroll/BasePooledScrollableBindingStrategy.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/MVVM/Bindings/PooledScroll/PooledScrollableBinding.h"
#include "source/Common/MVVM/Bindings/Util/QuibScrollRect.h"

namespace Quib {

// At 0.3, the window moves on once less than 30% of the way is left on a side that has further
// items.
static constexpr float _nearEnd = 0.3f;  // of the way that the content can scroll

void BasePooledScrollableBindingStrategy::Init(QuibScrollRect& scrollRect, Engine::UiRect& itemsParent,
                                               PooledScrollableBindingBase& binding) {
  _scrollRect = scrollRect;
  _binding = binding;
  scrollRect.Changed.Add(Engine::Bind<&BasePooledScrollableBindingStrategy::OnScrollRectValueChanged>(this));
  // Switched off before it is copied. InsertView switches a view on once it has its item.
  binding.ViewModelTemplate->Owner().SetActive(false);
  for (int32_t i = 0; i < binding.MaximumItemsActive; ++i) {
    _itemViewModelPool.emplace_back(Engine::Copy(binding.ViewModelTemplate, itemsParent.Owner()));
  }
}

void BasePooledScrollableBindingStrategy::OnEnable() {
  // Makes up for a MoveToEnd that was asked for while the binding was inactive. The flag is
  // cleared first, because MoveToEnd may set it again.
  if (std::exchange(_moveToEndOnEnable, false)) MoveToEnd();
}

void BasePooledScrollableBindingStrategy::OnHide() {
  // The loop runs over a copy, so OnHide may change the list of active views.
  for (const auto& view : std::vector(ActiveItemViewModelList)) view->OnHide();
}

// A list replaces everything shown, a single item is appended, and any other value is ignored.
void BasePooledScrollableBindingStrategy::SetValue(const Engine::Any& value) {
  if (_binding->IsItemList(value)) {
    Engine::ValueList items;
    items.reserve(value.Count());
    value.Table()->Each(value.Data(), [&](const Engine::Any&, const Engine::Any& item) { items.push_back(item); });
    InitializeList(items);
  } else if (_binding->IsItem(value)) {
    AddItem(value);
  }
}

Engine::Ref<ViewModel> BasePooledScrollableBindingStrategy::FindViewOf(const Engine::Any& item) const {
  for (size_t i = 0; i < ActiveItemViewModelList.size(); ++i) {
    // The view at place i shows the item at _topItemIndex + i. Of equal items the first in the
    // window is found, and one outside the window has no view.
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

// Zero or less means that the whole content fits into the view.
float BasePooledScrollableBindingStrategy::HiddenLength() const {
  const Engine::UiRect& view = _scrollRect->Viewport ? *_scrollRect->Viewport : _scrollRect->GetRect();
  return Along(Content().Size()) - Along(view.Size());
}

void BasePooledScrollableBindingStrategy::SetPivot(float pivot) {
  Engine::UiRect& content = Content();
  if (Along(content.Pivot) == pivot) return;
  // The offsets are put back after the change, so that the content stays where it is. The new
  // pivot then decides which edge is held when its size changes.
  const Engine::Vector2 low = content.OffsetMin();
  const Engine::Vector2 high = content.OffsetMax();
  (_axis == 0 ? content.Pivot.X : content.Pivot.Y) = pivot;
  content.SetOffsetMin(low);
  content.SetOffsetMax(high);
}

int32_t BasePooledScrollableBindingStrategy::GetScreenItemsCount() const {
  const float view = Along(_scrollRect->GetRect().Size());
  const float item = Along(_binding->ViewModelTemplate->Owner().Find<Engine::UiRect>()->Size());
  // A view of 1000 with items of 300 needs 4. The lower limit of 1 prevents a division by zero.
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
  // Top 0 and bottom -1 stand for an empty window, so the first ShowNext at the end takes item 0.
  _topItemIndex = 0;
  _botItemIndex = -1;
}

// Both indices are included. For 10 items and 4 views the result is 0 to 3 upwards, or 9 down to 6
// if the list starts at its end. The list must not be empty.
BoundIndices BasePooledScrollableBindingStrategy::GetStartEndIndices(const Engine::ValueList& items) {
  const int32_t last = int32_t(items.size()) - 1;
  const int32_t most = _binding->MaximumItemsActive - 1;
  if (StartsAtEnd()) return {last, std::max(last - most, 0), -1};
  return {0, std::min(most, last), 1};
}

void BasePooledScrollableBindingStrategy::InitializeList(const Engine::ValueList& items) {
  // A new list starts the waiting time again. While it runs, scroll events move no views.
  Morvent::EventProxy::StopCoroutine(_settling);
  _settling = Morvent::EventProxy::StartCoroutine(ReenableCycling());
  // For an empty list the loop below begins at 0 and ends at -1 + 1, so it doesn't run.
  const BoundIndices bounds = items.empty() ? BoundIndices{0, -1, 1} : GetStartEndIndices(items);
  Clear(items.empty() || _axis == 0);  // the views of a column that are needed again stay active
  _allItems = items;
  for (int32_t i = bounds.StartItemIndex; i != bounds.EndItemIndex + bounds.Increment; i += bounds.Increment) {
    const Engine::Ref<ViewModel> view = TakeView();
    ShowItem(*view, items[size_t(i)], false, true);
    // When counting down, each view goes in front of the previous one, so the views still stand in
    // ascending order.
    InsertView(view, !StartsAtEnd());
  }
  // Views of a column were left active by Clear, so those that found no new item are switched off
  // here.
  for (const auto& view : _itemViewModelPool) view->Owner().SetActive(false);
  if (items.empty()) return;
  // The bounds may run downwards, but the window is kept with the smaller index on top: 9 to 6
  // becomes 6 and 9.
  _topItemIndex = std::min(bounds.StartItemIndex, bounds.EndItemIndex);
  _botItemIndex = std::max(bounds.StartItemIndex, bounds.EndItemIndex);
  if (StartsAtEnd()) MoveToEnd();
}

Engine::Routine BasePooledScrollableBindingStrategy::ReenableCycling() {
  // The body only waits. Its running for three frames is what blocks cycling while the layout
  // takes in the new views.
  for (int32_t frame = 0; frame < 3; ++frame) co_await Engine::NextFrame();
}

Engine::Ref<ViewModel> BasePooledScrollableBindingStrategy::TakeView() {
  // An empty pool is no error: one more copy is made.
  if (_itemViewModelPool.empty()) return Engine::Copy(_binding->ViewModelTemplate, Content().Owner());
  const Engine::Ref<ViewModel> view = _itemViewModelPool.back();
  _itemViewModelPool.pop_back();
  return view;
}

// One that fails must not take the rest of the list with it.
void BasePooledScrollableBindingStrategy::ShowItem(ViewModel& view, const Engine::Any& item, bool callOnHide,
                                                   bool callOnShow) {
  Engine::FrameClock::Guard("An item of a list failed to show", [&] {
    if (callOnHide) view.OnHide();
    view.SetData(item);
    if (callOnShow) view.OnShow();
  });
}

void BasePooledScrollableBindingStrategy::InsertView(const Engine::Ref<ViewModel>& view, bool atEnd) {
  Engine::SceneObject& object = view->Owner();
  // The order among the siblings and the order in the list must agree, since the layout follows
  // the one and ShowNext picks views by the other.
  object.SetSiblingIndex(atEnd ? std::numeric_limits<int32_t>::max() : 0);
  ActiveItemViewModelList.insert(atEnd ? ActiveItemViewModelList.end() : ActiveItemViewModelList.begin(), view);
  object.SetActive(true);
}

// ---- Scrolling

void BasePooledScrollableBindingStrategy::OnScrollRectValueChanged(Engine::Vector2 position) {
  // Cycling sets the scroll place itself, and an event raised by that must not start a second
  // cycle inside the first.
  if (_isHandlingPoolCycling || _settling.IsRunning()) return;
  _isHandlingPoolCycling = true;
  // Clears the flag on every way out, even after an exception. Otherwise scrolling would never
  // cycle again.
  const Engine::Finally end(Engine::Bind(this, [this] { _isHandlingPoolCycling = false; }));
  if (!HandleCycling(position)) return;
  RestartDrag();
  // A view inserted at the front took index 0, so the fixed object goes back there. The template
  // follows, as its place depends on it.
  SetFixedItemAsFirstSibling();
  SetTemplateItemAsFirstOrSecond();
}

bool BasePooledScrollableBindingStrategy::ShouldCycle(bool toEnd, Engine::Vector2 position) const {
  // This is 0 at the end and 1 at the start. A value of 0.2 asks for more items at the end, one of
  // 0.8 for more at the start, if there are any.
  const float left = DistanceToEnd(position);
  return toEnd ? left < _nearEnd && _botItemIndex < int32_t(_allItems.size()) - 1
               : left > 1 - _nearEnd && _topItemIndex > 0;
}

bool BasePooledScrollableBindingStrategy::HandleCycling(Engine::Vector2 position) {
  // The start is tried first. If it gets views, the end is not looked at during this event.
  return Cycle(false, position) || Cycle(true, position);
}

bool BasePooledScrollableBindingStrategy::Cycle(bool toEnd, Engine::Vector2 position) {
  if (!ShouldCycle(toEnd, position) || _allItems.empty()) return false;
  // The end that gets no views is held, whatever their sizes.
  SetPivot(toEnd == (_axis == 0) ? 0 : 1);
  const bool isLoud = _axis == 0 && _binding->AlwaysCallOnShowWhenRecycle;
  do {
    const float freed = ShowNext(toEnd, isLoud);
    const float hidden = HiddenLength();
    // A view from the pool frees no length, so the place is kept. The loop condition is still
    // checked and ends the loop when the items run out.
    if (freed == 0 || hidden <= 0) continue;
    float& place = _axis == 0 ? position.X : position.Y;
    // Keeps the visible items still. If a view of 100 leaves the start and 1000 are hidden, the
    // place of a row falls by 0.1 and that of a column rises by 0.1. The changed position is also
    // what the loop condition sees.
    place += (toEnd == (_axis == 0) ? -freed : freed) / hidden;
    _scrollRect->SetPlace(position);
  } while (ShouldCycle(toEnd, position));
  return true;
}

// With a view from the pool, else with the one at the other end: then it gives the length that is free there.
float BasePooledScrollableBindingStrategy::ShowNext(bool atEnd, bool callOnHide) {
  float freed = 0;
  Engine::Ref<ViewModel> view;
  // The caller must have made sure that an item exists in this direction, as the index is used
  // without a check.
  const int32_t index = atEnd ? ++_botItemIndex : --_topItemIndex;
  if (_itemViewModelPool.empty()) {
    const auto other = atEnd ? ActiveItemViewModelList.begin() : std::prev(ActiveItemViewModelList.end());
    view = *other;
    ActiveItemViewModelList.erase(other);
    // The other index moves too, so the window keeps its length: 0 to 3 becomes 1 to 4.
    atEnd ? ++_topItemIndex : --_botItemIndex;
    const Engine::Ref<Engine::LayoutGroup> layout = Content().Owner().Find<Engine::LayoutGroup>();
    // The gap beside the view goes with it, so it counts as freed length.
    freed = Along(view->Owner().Find<Engine::UiRect>()->Size()) + (layout ? Along(layout->Spacing) : 0);
  } else {
    view = TakeView();
  }
  // Off while it changes its item and its place. InsertView switches it on again.
  view->Owner().SetActive(false);
  ShowItem(*view, _allItems[size_t(index)], callOnHide, _axis == 0 && _binding->AlwaysCallOnShowWhenRecycle);
  InsertView(view, atEnd);
  return freed;
}

// The finger goes on from where it and the content are now.
void BasePooledScrollableBindingStrategy::RestartDrag() {
  if (!_scrollRect || !_scrollRect->IsDragging()) return;
  // Without touches the pointer -1 is asked for, else the pointer 0. If it has no event yet,
  // nothing is sent.
  std::optional<Engine::PointerEvent> event = Engine::EventSystem::LastEvent(Engine::Input::Touches().empty() ? -1 : 0);
  if (!event) return;
  Engine::EventSystem::Send(_scrollRect->Owner(), Engine::PointerKind::BeginDrag, *event);
  Engine::EventSystem::Send(_scrollRect->Owner(), Engine::PointerKind::Drag, *event);
}

static bool HasFixedFirstItem(const PooledScrollableBindingBase& binding) {
  // A hidden first item counts only if there is a fixed middle item as well.
  return binding.FixedFirstItem && (binding.FixedFirstItem->IsActiveInScene() || binding.FixedMiddleItem);
}

void BasePooledScrollableBindingStrategy::SetFixedItemAsFirstSibling() {
  if (HasFixedFirstItem(*_binding)) _binding->FixedFirstItem->SetSiblingIndex(0);
}

void BasePooledScrollableBindingStrategy::SetTemplateItemAsFirstOrSecond() {
  if (!_binding->ViewModelTemplate) return;
  Engine::SceneObject& elementTemplate = _binding->ViewModelTemplate->Owner();
  if (HasFixedFirstItem(*_binding)) {
    // Index 0 belongs to the fixed first item, so the template comes right behind it.
    elementTemplate.SetSiblingIndex(1);
  } else if (_binding->FixedMiddleItem) {
    elementTemplate.SetSiblingIndex(0);
  }
}

// ---- One more item

void BasePooledScrollableBindingStrategy::AddItem(const Engine::Any& item) {
  // The item is kept even if it gets no view now. Scrolling reaches it later.
  _allItems.push_back(item);
  const size_t shown = ActiveItemViewModelList.size();
  // Decided before new views change the lengths. With 5 views shown, the player counts as watching
  // the end when less than 0.2 of the way is left. The check for 0 also avoids a division by zero.
  const bool isWatchingEnd = shown == 0 || (StartsAtEnd() && DistanceToEnd(_scrollRect->Place()) < 1 / float(shown));
  // Nobody can scroll to it as long as all others are in view.
  const bool isRoomLeft = !_itemViewModelPool.empty() && HiddenLength() <= 0;
  if (!isWatchingEnd && !isRoomLeft) return;
  while (_botItemIndex < int32_t(_allItems.size()) - 1) ShowNext(true, false);
  if (isWatchingEnd) MoveToEnd();
}

void BasePooledScrollableBindingStrategy::MoveToEnd() {
  // An inactive binding only notes the wish, and OnEnable carries it out.
  _moveToEndOnEnable = !_binding->Owner().IsActiveInScene();
  if (_moveToEndOnEnable) return;
  // An earlier run is replaced, so that no two of them set the place at once.
  Morvent::EventProxy::StopCoroutine(_movingToEnd);
  _movingToEnd = Morvent::EventProxy::StartCoroutine(MoveToEndCR());
}

// Until the layout has made room for everything.
Engine::Routine BasePooledScrollableBindingStrategy::MoveToEndCR() {
  co_await Engine::NextFrame();
  // The scroll view may vanish during any of the waits, so it is checked again after them.
  while (_scrollRect) {
    Engine::Vector2 place = _scrollRect->Place();
    (_axis == 0 ? place.X : place.Y) = _axis == 0 ? 1 : 0;
    _scrollRect->Stop();  // it may still be on its way
    _scrollRect->SetPlace(place);
    co_await Engine::NextFrame();
    co_await Engine::NextFrame();
    // If the layout has grown during the two frames, the place is no longer at the end and is set
    // once more.
    if (_scrollRect && DistanceToEnd(_scrollRect->Place()) < 0.001f) break;
  }
}

}  // namespace Quib
