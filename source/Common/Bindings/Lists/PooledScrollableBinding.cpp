#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"

#include "source/Common/Bindings/Lists/PooledScrollableBindingHorizontalStrategy.h"
#include "source/Common/Bindings/Lists/PooledScrollableBindingVerticalStrategy.h"
#include "source/Common/Bindings/QuibScrollRect.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(PooledScrollableBindingBase, Binding, ScrollOrientation, ScrollStartingPosition, ViewModelTemplate,
         MaximumItemsActive, CyclingItemsParent, AlwaysCallOnShowWhenRecycle, FixedFirstItem, FixedMiddleItem,
         _callOnHideOnDisable);

Engine::Owned<BasePooledScrollableBindingStrategy> PooledScrollableBindingBase::InstantiateStrategy() {
  if (ScrollOrientation == EPooledScrollingOrientation::Horizontal) {
    return Engine::MakeOwned<PooledScrollableBindingHorizontalStrategy>();
  }
  return Engine::MakeOwned<PooledScrollableBindingVerticalStrategy>();
}

void PooledScrollableBindingBase::Initialize() {
  const Engine::Ref<QuibScrollRect> scrollRect = Owner().Find<QuibScrollRect>();
  if (!scrollRect || !scrollRect->Content || !ViewModelTemplate) {
    QuibDebug::LogErrorFormat("The list {0} needs a QuibScrollRect with a content, and a template", Owner().Name);
    return;
  }
  _strategy = InstantiateStrategy();
  _strategy->Init(*scrollRect, CyclingItemsParent ? *CyclingItemsParent : *scrollRect->Content, *this);
}

void PooledScrollableBindingBase::HandleCreation() {
  Binding::HandleCreation();
  if (!_strategy) Initialize();
}

void PooledScrollableBindingBase::HandleEnable() {
  Binding::HandleEnable();
  if (_strategy && !_calledStrategyEnable) _strategy->OnEnable();
}

void PooledScrollableBindingBase::HandleDisable() {
  Binding::HandleDisable();
  _calledStrategyEnable = false;
  if (!_strategy) return;
  _strategy->OnDisable();
  if (_callOnHideOnDisable) _strategy->OnHide();
}

void PooledScrollableBindingBase::SetValue(const Engine::Any& value) {
  if (!_strategy) {
    Initialize();
    if (!_strategy) return;
    _strategy->OnEnable();
    _calledStrategyEnable = true;
  }
  _strategy->SetValue(value);
}

void PooledScrollableBindingBase::SetMiddleItemIndex(int32_t index) {
  if (_strategy) _strategy->SetMiddleItemIndex(index);
}

Engine::Ref<ViewModel> PooledScrollableBindingBase::FindViewOf(const Engine::Any& item) const {
  return _strategy ? _strategy->FindViewOf(item) : nullptr;
}

int32_t PooledScrollableBindingBase::ActiveItemCount() const {
  return _strategy ? int32_t(_strategy->ActiveItemViewModelList.size()) : 0;
}

}  // namespace Quib
