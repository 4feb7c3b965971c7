#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "source/Common/Util/Held.h"
#include "source/Common/ViewModels/PropertyBinding.h"
#include "source/Common/ViewModels/QuibUIActivator.h"

namespace Engine {
struct Camera;
}

namespace Quib {

struct CommandBindingInfo;
struct CommandTarget;
class ViewModelSoundPlayer;

// The state of a screen, popup or list element, and what its buttons do. Its property bindings show on the components
// below that name them; its public operations without a result are the commands. DESCRIBE lists both.
class ViewModel : public QuibUIActivator {
 public:
  Engine::Event<> OnShowEvent, OnHideEvent;

  void HandleCreation() override;
  virtual void OnShow();
  virtual void UpdateIfDirty(const Engine::Any& data);  // a list hands the element what it shows
  virtual void OnHide();
  virtual void OnTransition() {}                 // the interface changes its state and the screen stays
  virtual void SetData(const Engine::Any&) {}    // the context of the screen or element, before OnShow
  virtual void ResetData(const Engine::Any&) {}  // before OnTransition
  bool IsShown() const { return _isShown; }      // between OnShow and OnHide

  IPropertyBinding* GetPropertyBinding(std::string_view propertyName);  // exact letters; null: none
  std::vector<const Engine::Field*> GetPropertyBindingFields() const;
  void ClearBindings();  // first of all when a cell gets another element, unless it sets each binding anyway

  // The command that a component on bindingRoot means: one of this class, whose name may stand in front, or one of the
  // list element that the component belongs to.
  std::optional<CommandTarget> GetCommandBinding(std::string_view methodName, const Engine::SceneObject& bindingRoot);
  // "Item.Buy" leads to the field Item of the object, then to the operation Buy of what it holds.
  static std::optional<CommandTarget> FindMethod(Engine::Ref<Engine::Object> rootObject, std::string_view path);
  // No result, at most one argument, and that a component.
  static bool IsValidCommandBinding(const Engine::Type& type, const Engine::NamedOperation& methodInfo);
  // For authoring tools: what a command binding may name.
  std::vector<CommandBindingInfo> GetCommandBindingMethods() const;
  static std::vector<CommandBindingInfo> GetAllCommandBindings(const Engine::Type* type, std::string prefix = "");

 protected:
  static Engine::Ref<Engine::Camera> _uiCamera();  // the one that renders the interface
  // The flag is true until all that hold it have let go: _bank->Ask(Bind(this, [wheel = WhileHeld(IsLoading)] {…}))
  [[nodiscard]] Held WhileHeld(PropertyBinding<bool>& flag);

 private:
  void InitializeViewModel();

  Engine::Ref<ViewModelSoundPlayer> _viewModelSoundPlayer;
  bool _viewModelInitialized = false, _isShown = false;
  std::map<PropertyBinding<bool>*, std::weak_ptr<void>> _heldFlags;
  DESCRIBED(ViewModel)
};

}  // namespace Quib
