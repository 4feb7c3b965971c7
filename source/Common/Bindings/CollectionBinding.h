#pragma once

#include <vector>

#include "framework/Pools/PoolableList.h"
#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/Commands.h"

namespace Quib {

// Shows each element of a list with a copy of a template, in the list's order. The view model of the copy gets the
// element. Copies that aren't needed are kept for the next list.
//
// The value is a list, an AnimatedCollectionList, an AnimatedCollectionContext, or a BindingTemplateItem with a list or
// such a context. A value that arrives while another one is being shown is ignored.
class CollectionBinding : public Binding, public ICommandCollection {
 public:
  // Null: uses a template of the array, by the index that comes with the value.
  Engine::Ref<Engine::SceneObject> ItemTemplate;
  bool RefreshObjects = true;    // notifies the items that they are shown
  bool ForceReordering = false;  // switches its object off and on again with each value

  void HandleCreation() override;
  void HandleDisable() override;
  void HandleDestruction() override;
  void CheckAndSetupBinding() override;
  void SetValue(const Engine::Any& value) override;

  bool TemplateIndexIsValid(int32_t index) const;
  int32_t GetObjectIndex(const Engine::SceneObject& object) const;  // of the item that contains it; -1 if there is none
  std::optional<CommandTarget> GetCommandBinding(const Engine::SceneObject& clicked,
                                                 std::string_view methodName) override;
  std::optional<CommandTarget> GetCommandBinding(int32_t index, std::string_view methodName) const;
  void DestroyElements();

 protected:
  using Item = Engine::Ref<Morvent::PoolableComponent>;
  std::vector<Item> ItemsInUse() const;  // a copy, because an item may set another value when it is notified
  bool _isTemplateObject() const;        // the template is a child of the binding's object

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
  int32_t _baseSiblingIndex = 0;  // the sibling index of the first item
  DESCRIBED(CollectionBinding)
};

}  // namespace Quib
