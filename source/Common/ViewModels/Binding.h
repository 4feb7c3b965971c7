#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "source/Common/ViewModels/QuibUIActivator.h"

namespace Quib {

class IPropertyBinding;
class ViewModel;

// Shows one property of a view model above it. It finds the property by name, in the nearest view model first, and gets
// its value at once and after each change, even while disabled. Derived classes override SetValue.
class Binding : public Engine::Component {
 public:
  struct BindingInfo {
    Engine::Ref<Quib::ViewModel> ViewModel;
    IPropertyBinding* PropertyBinding = nullptr;  // a field of the view model
  };

  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleDestruction() override;
  virtual void CheckAndSetupBinding();          // does nothing once it has found its property
  virtual void SetValue(const Engine::Any&) {}  // none: a text, list or record that was never set

  std::optional<BindingInfo> GetPropertyBindingByName() const;
  static std::optional<BindingInfo> GetPropertyBindingByName(Engine::Ref<Engine::SceneObject> bindingRoot,
                                                             std::string_view propertyBindingName);
  void SetupBinding();

  virtual bool HasActivatedOnce() const { return _hasActivatedOnce; }
  virtual void SetUIActive(bool active);

 protected:
  std::string_view _bindingPropertyName() const;  // after the last dot
  Engine::Ref<ViewModel> _viewModel() const;

  std::string _bindingProperty;
  std::optional<BindingInfo> _bindingInfo;

 private:
  void DetachBinding();
  void OnPropertyBindingValueChanged(const Engine::Any& value) { SetValue(value); }

  bool _pendingAttachBinding = true;
  bool _hasActivatedOnce = false;
  DESCRIBED(Binding)
};

// A binding that works even if its object was never active, so that it can show that object: the screen's activator
// initialises it. Its HandleCreation then runs twice, at that time and when the object is first activated.
template <class Base = Binding>
class ObservedBinding : public Base, public IQuibUIActivatorObserver {
 public:
  bool HasActivatedOnce() const override { return Base::HasActivatedOnce(); }
  void SetUIActive(bool active) override { Base::SetUIActive(active); }
};

}  // namespace Quib
