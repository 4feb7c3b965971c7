#pragma once

#include <vector>

#include "source/Common/Bindings/Lists/BasePooledScrollableBindingStrategy.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

ENUM(EPooledScrollingOrientation, Vertical = 0, Horizontal = 1);
ENUM(EPooledScrollingStartPosition, Top = 0, Bottom = 1, Left = 2, Right = 3);

// The common part of all pooled lists, whatever their items are.
class PooledScrollableBindingBase : public Binding {
 public:
  EPooledScrollingOrientation ScrollOrientation = EPooledScrollingOrientation::Vertical;
  EPooledScrollingStartPosition ScrollStartingPosition = EPooledScrollingStartPosition::Top;
  Engine::Ref<ViewModel> ViewModelTemplate;          // a child of the content
  int32_t MaximumItemsActive = 10;                   // views; at least 1, better some more than fit the scroll view
  Engine::Ref<Engine::UiRect> CyclingItemsParent;    // null: the content
  bool AlwaysCallOnShowWhenRecycle = false;          // in a row: OnHide and OnShow around new data
  Engine::Ref<Engine::SceneObject> FixedFirstItem;   // stays the first child
  Engine::Ref<Engine::SceneObject> FixedMiddleItem;  // of a row: stands before the item with the middle index

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

  void SetMiddleItemIndex(int32_t index);
  Engine::Ref<ViewModel> FindViewOf(const Engine::Any& item) const;  // null: the item is too far away
  int32_t ActiveItemCount() const;

  virtual bool IsItemList(const Engine::Any& value) const = 0;
  virtual bool IsItem(const Engine::Any& value) const = 0;

 protected:
  virtual Engine::Owned<BasePooledScrollableBindingStrategy> InstantiateStrategy();

  Engine::Owned<BasePooledScrollableBindingStrategy> _strategy;

 private:
  void Initialize();

  bool _callOnHideOnDisable = false;   // for every view
  bool _calledStrategyEnable = false;  // by a value that came first
  DESCRIBED(PooledScrollableBindingBase)
};

// Shows a list of any length with a few views, placed by the content's own layout: rows may differ in size. The value
// is a whole list, or one more item. To use it in a scene, derive a class and describe it:
//   class InboxBinding : public PooledScrollableBinding<InboxItemViewModel, std::shared_ptr<InboxItem>> {…};
//   DESCRIBE(InboxBinding, PooledScrollableBindingBase);
template <std::derived_from<ViewModel> TItemViewModel, class TItem, class Base = PooledScrollableBindingBase>
class PooledScrollableBinding : public Base {
 public:
  std::vector<TItemViewModel*> ActiveItemsViewModelList() const {  // in the order of the items
    std::vector<TItemViewModel*> views;
    if (!this->_strategy) return views;
    for (const auto& view : this->_strategy->ActiveItemViewModelList) {
      views.push_back(dynamic_cast<TItemViewModel*>(view.Get()));
    }
    return views;
  }
  bool IsItemList(const Engine::Any& value) const override { return value.Is<std::vector<TItem>>(); }
  bool IsItem(const Engine::Any& value) const override {
    return value.As<typename Engine::PointedTo<TItem>::Type>() != nullptr;
  }
};

}  // namespace Quib
