#include "source/Common/Bindings/CollectionBinding.h"

#include <algorithm>

#include "source/Common/Bindings/ActiveBinding.h"
#include "source/Common/Bindings/AnimatedCollectionContext.h"
#include "source/Common/Bindings/ListItem.h"
#include "source/Common/Bindings/ListValue.h"
#include "source/Common/Util/AnimatedCollectionList.h"
#include "source/Common/Util/CollectionExtensions.h"
#include "source/Common/ViewModels/BindingTemplateItem.h"

namespace Quib {

DESCRIBE(CollectionBinding, Binding, ItemTemplate, _currentItemTemplateIndex, _itemTemplateArray,
         _destroyElementsOnDisable, RefreshObjects, ForceReordering);

// ---- Life

void CollectionBinding::HandleCreation() {
  if (_isTemplateObject()) {
    _currentItemTemplate()->SetActive(false);
    _baseSiblingIndex = _currentItemTemplate()->SiblingIndex();
  }
}

void CollectionBinding::CheckAndSetupBinding() {
  Binding::CheckAndSetupBinding();
  if (!_viewModel()) return;
  _viewModel()->OnHideEvent.Remove(Engine::Bind<&CollectionBinding::OnHideEvent>(this));
  _viewModel()->OnHideEvent.Add(Engine::Bind<&CollectionBinding::OnHideEvent>(this));
}

void CollectionBinding::HandleDisable() {
  if (_destroyElementsOnDisable && !_isSettingValue) DestroyElements();  // not while it is only reordered
}

void CollectionBinding::HandleDestruction() {
  Binding::HandleDestruction();
  DestroyElements();
}

// ---- Items

Engine::Ref<Engine::SceneObject> CollectionBinding::_currentItemTemplate() const {
  if (ItemTemplate || !TemplateIndexIsValid(_currentItemTemplateIndex)) return ItemTemplate;
  return _itemTemplateArray[size_t(_currentItemTemplateIndex)];
}

bool CollectionBinding::_isTemplateObject() const {
  const auto current = _currentItemTemplate();
  return current && current->IsBelow(Owner());
}

bool CollectionBinding::TemplateIndexIsValid(int32_t index) const {
  return CollectionExtensions::ContainsIndex(_itemTemplateArray, index);
}

void CollectionBinding::InitializeList() {
  if (!_itemsList.empty()) return;
  _itemsList.Parent = Owner();
  const auto current = _currentItemTemplate();
  _itemsList.Template = current ? &current->Require<Morvent::PoolableComponent>() : nullptr;
}

std::vector<CollectionBinding::Item> CollectionBinding::ItemsInUse() const {
  std::vector<Item> items = _itemsList;
  std::erase_if(items, [](const Item& item) { return !item || !item->IsUsing; });
  return items;
}

void CollectionBinding::CollectionBindingItemList::Dispose(Morvent::PoolableComponent& item) {
  if (item.IsUsing) NotifyItem(item.Owner(), &ViewModel::OnHide);
  PoolableList::Dispose(item);
}

void CollectionBinding::DestroyElements() {
  std::vector<Item> items;
  items.swap(_itemsList);
  for (const Item& item : items) {
    if (!item) continue;
    _itemsList.Dispose(*item);
    Engine::Destroy(item->Owner());
  }
}

void CollectionBinding::OnHideEvent() {
  for (const Item& item : ItemsInUse()) {
    if (item) NotifyItem(item->Owner(), &ViewModel::OnHide);
  }
}

// ---- Values

void CollectionBinding::SetValue(const Engine::Any& value) {
  if (_isSettingValue) return;
  _isSettingValue = true;
  const Engine::Finally end(Engine::Bind(this, [this] { _isSettingValue = false; }));
  ShowElements(ReadElements(value));
}

static Engine::Any ElementsOf(const Engine::Any& value) {
  if (const auto* context = value.As<AnimatedCollectionContext>()) return context->Elements;
  if (const auto* list = value.As<IAnimatedCollectionList>()) return list->Elements();
  return IsList(value) ? value : Engine::Any();
}

Engine::Any CollectionBinding::ReadElements(const Engine::Any& value) {
  const auto readItem = [this](const auto& item) {
    return SelectTemplate(item.Index) ? ElementsOf(item.Context) : Engine::Any();
  };
  if (const auto* item = value.As<BindingTemplateItem<Engine::Any>>()) return readItem(*item);
  if (const auto* item = value.As<BindingTemplateItem<std::shared_ptr<AnimatedCollectionContext>>>()) {
    return readItem(*item);
  }
  return ElementsOf(value);
}

bool CollectionBinding::SelectTemplate(int32_t index) {
  if (!TemplateIndexIsValid(index)) return false;
  if (index != _currentItemTemplateIndex) DestroyElements();  // they are made from another one
  _currentItemTemplateIndex = index;
  return true;
}

// Activates the objects below the items that show or hide themselves by a flag, because a binding gets its first value
// only when its object is activated. Items in the pool stay inactive.
static void WakeActiveBindings(Engine::SceneObject& object) {
  const auto pooled = object.Find<Morvent::PoolableComponent>();
  if (pooled && !pooled->IsUsing) return;
  if (object.Find<ActiveBinding>()) object.SetActive(true);
  for (Engine::SceneObject* child : object.Children()) WakeActiveBindings(*child);
}

void CollectionBinding::ShowElements(const Engine::Any& elements) {
  InitializeList();
  _itemsList.SetActiveCount(_itemsList.Template ? int32_t(elements.Count()) : 0);
  const std::vector<Item> items = ItemsInUse();
  if (items.empty()) return;
  for (size_t i = 0; i < items.size(); ++i) {
    if (!items[i]) continue;
    items[i]->Owner().SetSiblingIndex(_baseSiblingIndex + int32_t(i));
    NotifyItem(items[i]->Owner(), &ViewModel::SetData, elements[i]);
  }
  for (Engine::SceneObject* child : Owner().Children()) WakeActiveBindings(*child);
  if (!RefreshObjects) return;
  if (ForceReordering && Owner().IsActive()) {
    Owner().SetActive(false);
    Owner().SetActive(true);
  }
  for (const Item& item : items) {
    if (item) NotifyItem(item->Owner(), &ViewModel::OnShow);
  }
}

// ---- Commands of the items

int32_t CollectionBinding::GetObjectIndex(const Engine::SceneObject& object) const {
  const auto item =
      std::ranges::find_if(_itemsList, [&](const Item& item) { return item && object.IsBelow(item->Owner()); });
  return item == _itemsList.end() ? -1 : int32_t(item - _itemsList.begin());
}

std::optional<CommandTarget> CollectionBinding::GetCommandBinding(const Engine::SceneObject& clicked,
                                                                  std::string_view methodName) {
  return GetCommandBinding(GetObjectIndex(clicked), methodName);
}

std::optional<CommandTarget> CollectionBinding::GetCommandBinding(int32_t index, std::string_view methodName) const {
  if (!CollectionExtensions::ContainsIndex(_itemsList, index) || !_itemsList[size_t(index)]) return std::nullopt;
  const std::string prefix = std::string(_bindingPropertyName()) + ".";
  if (methodName.starts_with(prefix)) methodName.remove_prefix(prefix.size());
  return ViewModel::FindMethod(_itemsList[size_t(index)]->Owner().Find<ViewModel>(), methodName);
}

}  // namespace Quib
