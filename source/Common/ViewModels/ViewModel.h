#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/PropertyBinding.h"
#include "source/Common/ViewModels/QuibUIActivator.h"

namespace Engine {
struct Camera;
}

namespace Quib {

struct CommandBindingInfo;
struct CommandTarget;
class ViewModelSoundPlayer;

// The state of a screen, popup or list element, and the actions of its buttons. Components below it show its property
// bindings, which they find by name. Its public functions without a result are the commands. DESCRIBE lists both.
class ViewModel : public QuibUIActivator {
 public:
  Engine::Event<> OnShowEvent, OnHideEvent;

  void HandleCreation() override;
  virtual void OnShow();
  virtual void UpdateIfDirty(const Engine::Any& data);  // called by a list with the element to show
  virtual void OnHide();
  virtual void OnTransition() {}                 // the UI state changes, but the screen stays
  virtual void SetData(const Engine::Any&) {}    // the context of the screen or element, before OnShow
  virtual void ResetData(const Engine::Any&) {}  // before OnTransition
  bool IsShown() const { return _isShown; }      // between OnShow and OnHide

  IPropertyBinding* GetPropertyBinding(std::string_view propertyName);  // case-sensitive; null if there is none
  std::vector<const Engine::Field*> GetPropertyBindingFields() const;
  void ClearBindings();  // call it first when a cell gets another element, unless you set each binding anyway

  // Finds the command for a component on bindingRoot: a function of this class ("Buy" or "StoreViewModel.Buy"), or one
  // of the list element that the component belongs to.
  std::optional<CommandTarget> GetCommandBinding(std::string_view methodName, const Engine::SceneObject& bindingRoot);
  // "Item.Buy" stands for the object's field Item, and the function Buy of its value.
  static std::optional<CommandTarget> FindMethod(Engine::Ref<Engine::Object> rootObject, std::string_view path);
  // True for a function without a result, with at most one argument, which must be a component. Functions of the life
  // cycle and excluded ones are never valid.
  static bool IsValidCommandBinding(const Engine::Type& type, const Engine::NamedOperation& methodInfo);
  // For authoring tools: the names that a command binding can use.
  std::vector<CommandBindingInfo> GetCommandBindingMethods() const;
  static std::vector<CommandBindingInfo> GetAllCommandBindings(const Engine::Type* type, std::string prefix = "");

 protected:
  static Engine::Ref<Engine::Camera> _uiCamera();  // the one that renders the interface
  // The flag is true as long as any copy of the result exists:
  //   _bank->Open(Engine::Bind(this, [wheel = GuardFlag(IsLoading)] {…}));
  [[nodiscard]] SharedGuard GuardFlag(PropertyBinding<bool>& flag);

 private:
  void InitializeViewModel();

  Engine::Ref<ViewModelSoundPlayer> _viewModelSoundPlayer;
  bool _viewModelInitialized = false, _isShown = false;
  std::map<PropertyBinding<bool>*, std::weak_ptr<void>> _guardedFlags;
  DESCRIBED(ViewModel)
};

}  // namespace Quib
