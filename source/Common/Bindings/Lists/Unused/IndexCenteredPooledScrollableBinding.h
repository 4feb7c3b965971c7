#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Common/Bindings/Lists/PooledScrollableBindingVerticalStrategy.h"

namespace Quib {

// A list, and the item that it is to open on. Travels as a shared_ptr.
struct BaseListAndIndexData : Engine::Object {
  explicit BaseListAndIndexData(int32_t index) : Index(index) {}
  virtual Engine::Any UntypedItems() const = 0;
  const int32_t Index;
};
template <class T>
struct ListAndIndexData : BaseListAndIndexData {
  ListAndIndexData(std::vector<T> items, int32_t index) : BaseListAndIndexData(index), Items(std::move(items)) {}
  Engine::Any UntypedItems() const override { return Items; }
  const std::vector<T> Items;
};

// Opens on a window of one screen around the given item. For a time nothing moves but the content.
class IndexCenteredPooledScrollableBindingVerticalStrategy : public PooledScrollableBindingVerticalStrategy {
 public:
  explicit IndexCenteredPooledScrollableBindingVerticalStrategy(float setupTime) : _setupTime(setupTime) {}
  void SetValue(const Engine::Any& value) override;  // a ListAndIndexData

 protected:
  void OnScrollRectValueChanged(Engine::Vector2 position) override;
  BoundIndices GetStartEndIndices(const Engine::ValueList& items) override;

 private:
  Engine::Routine EnableScrollListener();

  const float _setupTime;
  int32_t _targetIndex = 0;
  bool _enableScrollChange = false;
};

class IndexCenteredPooledScrollableBindingBase : public PooledScrollableBindingBase {
 protected:
  Engine::Owned<BasePooledScrollableBindingStrategy> InstantiateStrategy() override;

 private:
  float _setupTime = 1.5f;  // seconds after each value in which no view moves
  DESCRIBED(IndexCenteredPooledScrollableBindingBase)
};

// A column that opens on a given item.
template <std::derived_from<ViewModel> TItemViewModel, class TItem>
class IndexCenteredPooledScrollableBinding
    : public PooledScrollableBinding<TItemViewModel, TItem, IndexCenteredPooledScrollableBindingBase> {};

}  // namespace Quib
