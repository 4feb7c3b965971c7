#include "source/Common/Bindings/ListBinding.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "source/Common/Bindings/ListItem.h"
#include "source/Common/Bindings/ListValue.h"

namespace Quib {

// The items are included, so that a copy of a filled list reuses the copied items. Otherwise these would stay there
// forever.
DESCRIBE(ListBinding, Binding, _layoutGroup, _sizeFitter, ItemTemplate, _maxItemsPerFrame, _frameDelay, _startingIndex,
         _callShowElementsOnEnable, _alwaysDestroyOnDisable, _destroyListWhenSetNull, _keepObjectsEnabled,
         _onChangeDataDone, _itemsList);

static bool IsActive(const Engine::Ref<Engine::SceneObject>& item) { return item && item->IsActive(); }

// ---- Life

void ListBinding::HandleCreation() {
  _isTemplateObject = ItemTemplate && ItemTemplate->IsBelow(Owner());
  if (_isTemplateObject) ItemTemplate->SetActive(false);
}

void ListBinding::HandleSceneStart() {
  _methodInfo = MethodInfoData::FindMethodAbove(Owner(), _onChangeDataDone);
  Binding::HandleSceneStart();
}

void ListBinding::HandleEnable() {
  if (_callShowElementsOnEnable) ShowElements();
  Binding::HandleEnable();
}

void ListBinding::HandleDisable() { HideElements(_alwaysDestroyOnDisable); }

void ListBinding::HandleDestruction() {
  HideElements(true);
  Binding::HandleDestruction();
}

void ListBinding::SetLayouts(bool enabled) {
  if (_sizeFitter) _sizeFitter->SetEnabled(enabled);
  if (_layoutGroup) _layoutGroup->SetEnabled(enabled);
}

// ---- A new list

void ListBinding::SetValue(const Engine::Any& value) {
  _dataSource.clear();
  const bool isList = IsList(value) && ItemTemplate;
  for (auto i = size_t(std::max(_startingIndex, 0)); isList && i < value.Count(); ++i) _dataSource.push_back(value[i]);
  std::erase(_itemsList, nullptr);
  HideAndDisableFromPosition(int32_t(_dataSource.size()));
  if (!isList && _destroyListWhenSetNull) HideElements(true);
  Restart();
  _currFrameDelay = _frameDelay;
}

void ListBinding::HandleFrame() {
  if (_dataSource.empty()) {
    SetLayouts(false);
  } else if (_currFrameDelay >= 1) {
    --_currFrameDelay;
  } else {
    std::erase(_itemsList, nullptr);
    SetLayouts(true);
    for (int32_t filled = 0; _index < _dataSource.size(); ++filled) {
      if (_maxItemsPerFrame != 0 && filled >= _maxItemsPerFrame) return;
      FillNext();
    }
    FinishFill();
  }
}

void ListBinding::Restart() {
  _index = 0;
  ++_fillCount;
}

// An item may set another list, or close this one, when it is notified. Then the rest of this list is outdated.
void ListBinding::FillNext() {
  const int32_t fill = _fillCount;
  const size_t index = _index++;
  const Engine::Any element = _dataSource[index];
  const bool isNew = index >= _itemsList.size();
  Engine::SceneObject& item = isNew ? CreateItem() : *_itemsList[index];
  const auto viewModel = item.Find<ViewModel>();
  if (!viewModel) return;
  if (!isNew && item.IsActive()) NotifyItem(*viewModel, &ViewModel::OnHide);
  if (fill != _fillCount) return;
  item.SetActive(true);
  NotifyItem(*viewModel, &ViewModel::SetData, element);
  if (fill == _fillCount) NotifyItem(*viewModel, &ViewModel::OnShow);
}

Engine::SceneObject& ListBinding::CreateItem() {
  Engine::SceneObject& item = Engine::Copy(*ItemTemplate, Owner());
  if (_isTemplateObject) {  // in front of it
    item.SetSiblingIndex(ItemTemplate->SiblingIndex());
    item.SetActive(true);
  }
  _itemsList.push_back(item);
  return item;
}

void ListBinding::FinishFill() {
  _dataSource.clear();
  _index = 0;
  if (_methodInfo) _methodInfo->Invoke();
  OnShowElementsDone.Raise();
}

// ---- The items

const ListBinding::Items& ListBinding::GetActiveElements() {
  _activeElementsList.clear();
  std::ranges::copy_if(_itemsList, std::back_inserter(_activeElementsList), IsActive);
  return _activeElementsList;
}

void ListBinding::ShowElements() {
  const Items items(_itemsList.begin(),
                    _itemsList.begin() + std::ptrdiff_t(std::min(_itemsList.size(), _dataSource.size())));
  for (const auto& item : items) {
    if (!item || item->IsActive()) continue;
    NotifyItem(*item, &ViewModel::OnShow);
    item->SetActive(true);
    SetLayouts(true);
  }
  SetLayouts(false);
  OnShowElementsDone.Raise();
}

void ListBinding::HideElements(bool destroy) {
  Restart();
  for (const auto& item : Items(_itemsList)) {
    if (IsActive(item)) NotifyItem(*item, &ViewModel::OnHide);
    if (destroy) {
      Engine::Destroy(item);
    } else if (item && !_keepObjectsEnabled) {
      item->SetActive(false);
    }
  }
}

void ListBinding::HideAndDisableFromPosition(int32_t position) {
  const Items items = _itemsList;
  for (auto i = size_t(std::max(position, 0)); i < items.size(); ++i) {
    if (!IsActive(items[i])) continue;
    NotifyItem(*items[i], &ViewModel::OnHide);
    items[i]->SetActive(false);
  }
}

}  // namespace Quib
