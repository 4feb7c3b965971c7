#pragma once

#include <vector>

#include "framework/Pools/PoolableList.h"
#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/Commands.h"

namespace Quib {

// Shows each element of a list by a copy of a template, in the list's order; the copy's view model gets the element.
// Copies that are too many wait for the next list.
//
// Takes a list, an AnimatedCollectionList, an AnimatedCollectionContext, or a BindingTemplateItem with a list or such a
// context. What comes while it shows another value is lost.
class CollectionBinding : public Binding, public ICommandCollection {
 public:
  // None: a template of the array, by the index that comes with the value.
  Engine::Ref<Engine::SceneObject> ItemTemplate;
  bool RefreshObjects = true;    // tells the items that they are shown
  bool ForceReordering = false;  // switches its object off and on again with each value

  void HandleCreation() override;
  void HandleDisable() override;
  void HandleDestruction() override;
  void CheckAndSetupBinding() override;
  void SetValue(const Engine::Any& value) override;

  bool TemplateIndexIsValid(int32_t index) const;
  int32_t GetObjectIndex(const Engine::SceneObject& object) const;  // of the item that it stands in; -1: none
  std::optional<CommandTarget> GetCommandBinding(const Engine::SceneObject& clicked,
                                                 std::string_view methodName) override;
  std::optional<CommandTarget> GetCommandBinding(int32_t index, std::string_view methodName) const;
  void DestroyElements();

 protected:
  using Item = Engine::Ref<Morvent::PoolableComponent>;
  std::vector<Item> ItemsInUse() const;  // a copy: whoever is told something may bring another value
  bool _isTemplateObject() const;        // the template hangs in the binding's object

 private:
  struct CollectionBindingItemList : Morvent::PoolableList<Morvent::PoolableComponent> {
    void Dispose(Morvent::PoolableComponent& item) override;
  };
  Engine::Ref<Engine::SceneObject> _currentItemTemplate() const;
  void InitializeList();
  Engine::Any ReadElements(const Engine::Any& value);
  bool SelectTemplate(int32_t index);
  void ShowElements(const Engine::Any& elements);
  void OnHideEvent();

  std::vector<Engine::Ref<Engine::SceneObject>> _itemTemplateArray;
  int32_t _currentItemTemplateIndex = 0;
  bool _destroyElementsOnDisable = false;
  CollectionBindingItemList _itemsList;
  bool _isSettingValue = false;
  int32_t _baseSiblingIndex = 0;  // where the first item stands
  DESCRIBED(CollectionBinding)
};

}  // namespace Quib
