#pragma once

#include <vector>

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class PooledScrollableBindingBase;
class QuibScrollRect;

// The items of a new list that get views, both included, in the order in which the views are made.
struct BoundIndices {
  int32_t StartItemIndex, EndItemIndex;
  int32_t Increment;  // +1 or -1
};

// Decides which items of a pooled list have views: those around the visible part. When the player comes near an end of
// the content, views move there from the other end. The content moves with them, so that nothing moves on the screen.
// The content's layout places the views, in the order of the items.
//
// The start is the top or left end of the list, the end is the bottom or right one.
class BasePooledScrollableBindingStrategy : public Engine::Object {
 public:
  explicit BasePooledScrollableBindingStrategy(int32_t axis) : _axis(axis) {}  // 0 a row, 1 a column
  void Init(QuibScrollRect& scrollRect, Engine::UiRect& itemsParent, PooledScrollableBindingBase& binding);

  virtual void OnEnable();
  virtual void OnDisable() {}
  virtual void OnHide();
  virtual void SetValue(const Engine::Any& value);  // a list replaces the current one, an item is appended

  Engine::Ref<QuibScrollRect> ScrollRect() const { return _scrollRect; }
  const Engine::ValueList& AllItems() const { return _allItems; }
  Engine::Ref<ViewModel> FindViewOf(const Engine::Any& item) const;
  void SetMiddleItemIndex(int32_t index) { _middleItemIndex = index; }  // takes effect with the next change
  bool CanResetScrollRect() const { return _canResetScrollRect; }       // of a row: each new list begins at its start
  void SetCanResetScrollRect(bool canReset) { _canResetScrollRect = canReset; }

  std::vector<Engine::Ref<ViewModel>> ActiveItemViewModelList;  // with the items from _topItemIndex to _botItemIndex

 protected:
  virtual void InitializeList(Engine::ValueList items);
  virtual void AddItem(const Engine::Any& item);
  virtual bool HandleCycling(Engine::Vector2 position);  // returns whether views were moved
  virtual void OnScrollRectValueChanged(Engine::Vector2 position);
  virtual BoundIndices GetStartEndIndices(const Engine::ValueList& items);
  virtual bool ShouldCycle(bool toEnd, Engine::Vector2 position);

  bool StartsAtEnd() const;
  void MoveToEnd();            // now, or when the list is next enabled
  void SetPivot(float pivot);  // along the axis; the content stays where it is
  int32_t GetScreenItemsCount() const;
  void ShowSpareViews();  // next to the views in use, which alone may be too few for scrolling
  void Clear(bool disableElements);

  int32_t _topItemIndex = 0, _botItemIndex = -1;
  int32_t _middleItemIndex = 0;
  Engine::ValueList _allItems;
  Engine::Ref<QuibScrollRect> _scrollRect;
  Engine::Ref<PooledScrollableBindingBase> _binding;

 private:
  float Along(Engine::Vector2 v) const { return _axis == 0 ? v.X : v.Y; }
  float DistanceToEnd(Engine::Vector2 position) const { return _axis == 0 ? 1 - position.X : position.Y; }
  Engine::UiRect& Content() const;
  float HiddenLength() const;
  void ShowValues();
  void ShowValue(const Engine::Any& value);
  void ShowWindow(const BoundIndices& bounds);
  Engine::Ref<ViewModel> TakeView();
  void InsertView(const Engine::Ref<ViewModel>& view, bool atEnd);
  bool HasMore(bool atEnd) const;  // items beyond those that have views
  void HoldEnd(bool isEnd);
  float ShowNext(bool atEnd, bool isRecycled);
  bool Cycle(bool toEnd, Engine::Vector2 position);
  // As long as the result exists, scrolling moves no views, and values that the items set have to wait.
  Engine::Finally StartShowing();
  void SetFixedItemAsFirstSibling();
  void SetTemplateItemAsFirstOrSecond();
  Engine::Routine ReenableCycling();
  Engine::Routine MoveToEndCR();

  const int32_t _axis;
  std::vector<Engine::Ref<ViewModel>> _itemViewModelPool;
  bool _canResetScrollRect = false;
  Engine::ValueList _values;  // waiting to be shown
  bool _isHandlingPoolCycling = false;
  bool _moveToEndOnEnable = false;
  Engine::RoutineHandle _settling;  // while a new list is laid out; until then its positions are meaningless
  Engine::RoutineHandle _movingToEnd;
};

}  // namespace Quib
