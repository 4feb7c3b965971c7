#include "source/Common/ViewModels/ViewModel.h"

#include <algorithm>
#include <array>

#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "source/Common/Sound/SoundPlayer.h"
#include "source/Common/ViewModels/Attributes.h"
#include "source/Common/ViewModels/Commands.h"

namespace Quib {

DESCRIBE(ViewModel, QuibUIActivator);

// The functions that every component and screen has for its own life cycle are never commands, whatever the data says.
static constexpr std::array<std::string_view, 14> _ignoredMethodNames{
    "HandleCreation", "HandleSceneStart", "HandleEnable",    "HandleDisable", "HandleDestruction",
    "CancelCalls",    "StopAllRoutines",  "OnShow",          "OnHide",        "OnTransition",
    "SetData",        "ResetData",        "OnUiInitialized", "OnSceneStart"};

void ViewModel::HandleCreation() { InitializeViewModel(); }

void ViewModel::InitializeViewModel() {
  if (_viewModelInitialized) return;
  _viewModelInitialized = true;
  _viewModelSoundPlayer = Owner().Find<ViewModelSoundPlayer>();
}

void ViewModel::OnShow() {
  InitializeViewModel();
  _isShown = true;
  OnShowEvent.Raise();
  if (_viewModelSoundPlayer) _viewModelSoundPlayer->OnShowViewModel();
}

void ViewModel::OnHide() {
  _isShown = false;
  OnHideEvent.Raise();
  if (_viewModelSoundPlayer) _viewModelSoundPlayer->OnHideViewModel();
}

void ViewModel::UpdateIfDirty(const Engine::Any& data) {
  SetData(data);
  OnShow();
}

static IPropertyBinding* BindingOf(ViewModel& owner, const Engine::Field* field) {
  if (!field || !field->Binding) return nullptr;
  return dynamic_cast<IPropertyBinding*>(field->Binding(static_cast<Engine::Object*>(&owner)));
}

IPropertyBinding* ViewModel::GetPropertyBinding(std::string_view propertyName) {
  return BindingOf(*this, GetType().FindField(propertyName));
}

void ViewModel::ClearBindings() {
  _guardedFlags.clear();  // what the previous element waits for no longer concerns this cell
  for (const Engine::Field* field : GetType().Fields()) {
    if (IPropertyBinding* binding = BindingOf(*this, field)) binding->Clear();
  }
}

SharedGuard ViewModel::GuardFlag(PropertyBinding<bool>& flag) {
  SharedGuard held = _guardedFlags[&flag].lock();
  if (!held) {
    held = std::make_shared<Engine::Finally>(Engine::Bind(this, [this, &flag] {
      const auto known = _guardedFlags.find(&flag);
      if (known == _guardedFlags.end() || !known->second.expired()) return;  // cleared meanwhile, and perhaps set again
      _guardedFlags.erase(known);
      flag = false;
    }));
    _guardedFlags[&flag] = held;
  }
  if (!flag) flag = true;
  return held;
}

std::vector<const Engine::Field*> ViewModel::GetPropertyBindingFields() const {
  std::vector<const Engine::Field*> fields = GetType().Fields();
  std::erase_if(fields, [](const Engine::Field* field) { return !field->Binding; });
  return fields;
}

std::optional<CommandTarget> ViewModel::GetCommandBinding(std::string_view methodName,
                                                          const Engine::SceneObject& bindingRoot) {
  std::string prefix = GetType().Name() + ".";
  if (methodName.starts_with(prefix)) methodName.remove_prefix(prefix.size());
  std::optional<CommandTarget> found;
  if (const auto* method = GetType().FindOperation(methodName)) {
    found = CommandTarget{this, method};
  } else {
    for (ICommandCollection* collection : Owner().FindAllBelow<ICommandCollection>(true)) {
      found = collection->GetCommandBinding(bindingRoot, methodName);
      if (found) break;
    }
  }
  if (found && found->Target && !IsValidCommandBinding(found->Target->GetType(), *found->MethodInfo)) found.reset();
  return found;
}

std::optional<CommandTarget> ViewModel::FindMethod(Engine::Ref<Engine::Object> rootObject, std::string_view path) {
  for (size_t dot; rootObject && (dot = path.find('.')) != std::string_view::npos; path.remove_prefix(dot + 1)) {
    const Engine::Field* field = rootObject->GetType().FindField(path.substr(0, dot));
    if (!field) return std::nullopt;
    rootObject = field->Get(rootObject.Get()).As<Engine::Object>();
  }
  const auto* method = rootObject ? rootObject->GetType().FindOperation(path) : nullptr;
  return method ? std::optional(CommandTarget{rootObject, method}) : std::nullopt;
}

bool ViewModel::IsValidCommandBinding(const Engine::Type& type, const Engine::NamedOperation& methodInfo) {
  if (methodInfo.Result != typeid(void) || methodInfo.Parameters.size() > 1) return false;
  if (std::ranges::find(_ignoredMethodNames, methodInfo.Name) != _ignoredMethodNames.end()) return false;
  if (ExcludeFromBindingAttribute::IsOn(type, methodInfo.Name)) return false;
  if (methodInfo.Parameters.empty()) return true;
  const Engine::Type* parameter = Engine::Type::Find(methodInfo.Parameters[0]);
  return parameter && parameter->IsA(Engine::Component::OwnType);
}

std::vector<CommandBindingInfo> ViewModel::GetCommandBindingMethods() const {
  return GetAllCommandBindings(&GetType());
}

// Classes may contain each other: a path never contains the same one twice.
static void ListCommands(const Engine::Type* type, const std::string& prefix, std::vector<const Engine::Type*>& above,
                         std::vector<CommandBindingInfo>& list) {
  if (!type || std::ranges::find(above, type) != above.end()) return;
  above.push_back(type);
  for (const auto* method : type->Operations()) {
    if (ViewModel::IsValidCommandBinding(*type, *method)) list.push_back({prefix + std::string(method->Name), method});
  }
  for (const Engine::Field* field : type->Fields()) {
    ListCommands(Engine::Type::Find(field->Kind), prefix + std::string(field->Name) + ".", above, list);
  }
  above.pop_back();
}

std::vector<CommandBindingInfo> ViewModel::GetAllCommandBindings(const Engine::Type* type, std::string prefix) {
  if (!prefix.empty()) prefix += ".";
  std::vector<const Engine::Type*> above;
  std::vector<CommandBindingInfo> list;
  ListCommands(type, prefix, above, list);
  return list;
}

Engine::Ref<Engine::Camera> ViewModel::_uiCamera() {
  static Engine::Ref<Engine::Camera> cached;
  if (cached) return cached;
  for (Engine::Scene* scene : Engine::World::Scenes()) {
    for (Engine::SceneObject* root : scene->Roots()) {
      if (!root->IsActive()) continue;
      for (Engine::Camera* camera : root->FindAllBelow<Engine::Camera>()) {
        if (camera->IsEnabled() && camera->Owner().Name == "UICamera") return cached = camera;
      }
    }
  }
  return cached = nullptr;
}

}  // namespace Quib
