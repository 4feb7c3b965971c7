#include "tests/support/UnknownNames.h"

#include "engine/assets/DataAsset.h"
#include "engine/assets/Scenes.h"
#include "engine/files/Files.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/UI/AbstractView.h"
#include "framework/UI/StateEntry.h"
#include "framework/UI/StateNames.h"
#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"
#include "source/Common/Bindings/CommandBinding.h"
#include "source/Common/Bindings/GetSetBinding.h"
#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/ShownStates.h"

namespace {
using NameSet = std::set<std::string, std::less<>>;

const NameSet _stateFields{"_state",   "State",     "UIState", "UnloadUIState",    "_changeState",      "_fromState",
                           "_toState", "FromState", "ToState", "_showOnStateList", "_possibleStateList"};
const NameSet _operationFields{"_onChangeValue",           "_onEndEdit",        "_onPointerDown",        "_onPointerUp",
                               "_targetHitCommandBinding", "_onChangeDataDone", "OnSpinEndMethodBinding"};

bool IsState(const std::string& name) {
  if (name == Morvent::StateEntry::EmptyStateName) return true;
  if (Morvent::UIManager::Instance().PossibleStateMap.contains(name)) return true;
  static const std::set<std::string> shown = Quib::ShownStatesIn("Assets");  // slow: only if needed
  return shown.contains(name);
}

bool HasOperation(const Engine::SceneObject& object, const std::string& name) {
  return std::ranges::any_of(object.FindAllAbove<Quib::ViewModel>(),
                             [&](const Quib::ViewModel* model) { return model->GetType().FindOperation(name); });
}

// Checks the names in the fields of one component, and in the records and assets there.
struct NamesOfComponent {
  Engine::Component& Component;
  std::set<std::string>& Unknown;

  void Report(const std::string& what, const std::string& name) const {
    const Engine::SceneObject& owner = Component.Owner();
    Unknown.insert("Nobody has the " + what + " " + name + " that " + owner.Name + " names in its " +
                   Component.GetType().Name() + ".");
  }
  void ReadFields(const Engine::Type& type, void* owner) const {
    for (const Engine::Field* field : type.Fields()) Read(field->Name, field->Get(owner));
  }
  void Read(std::string_view field, const Engine::Any& value) const {
    if (const auto* text = value.As<std::string>()) return ReadText(field, *text);
    if (auto* asset = value.As<Engine::DataAsset>())
      return ReadFields(asset->GetType(), static_cast<Engine::Object*>(asset));
    if (value.As<Engine::Object>()) return;  // components are checked separately
    if (value.Table() && value.Table()->Record) {
      return ReadFields(*value.Table()->Record, const_cast<void*>(value.Data()));
    }
    for (size_t i = 0; i < value.Count(); ++i) Read(field, value[i]);
  }
  void ReadText(std::string_view field, const std::string& text) const {
    if (_operationFields.contains(field) && !text.empty() && !HasOperation(Component.Owner(), text)) {
      Report("operation", text);
    }
    if (!_stateFields.contains(field)) return;
    const Morvent::StateNames states;
    for (const std::string& state : states.Of(text)) {
      if (!IsState(state)) Report("UI state", state);
    }
  }
  void ReadAll() const {
    ReadBinding();
    ReadFields(Component.GetType(), static_cast<Engine::Object*>(&Component));
  }

 private:
  void ReadBinding() const {
    const auto textOf = [this](const char* field) {
      return Component.GetType().FindField(field)->Get(&Component).ToText();
    };
    if (auto* binding = dynamic_cast<Quib::Binding*>(&Component)) {
      const std::string property = textOf("_bindingProperty");
      if (!property.empty() && !binding->GetPropertyBindingByName()) Report("property", property);
      if (!dynamic_cast<Quib::GetSetBinding*>(binding)) return;
      const std::string value = textOf("_methodName");
      for (const char* half : {"Get", "Set"}) {
        if (!value.empty() && !HasOperation(Component.Owner(), half + value)) Report("operation", half + value);
      }
    } else if (auto* command = dynamic_cast<Quib::CommandBinding*>(&Component)) {
      const std::string method = textOf("_methodName");
      if (!method.empty() && !command->GetMethodByName()) Report("command", method);
    }
  }
};

// Collects all views below this object. Called at each change of state, for which Scenes::FindAll would be far too
// slow.
void AddViews(const Engine::SceneObject& object, std::vector<Morvent::AbstractView*>& views) {
  object.ReadComponents([&views](Engine::Component& component) {
    if (component.GetType().IsA(Morvent::AbstractView::OwnType)) {
      views.push_back(static_cast<Morvent::AbstractView*>(&component));
    }
  });
  object.ReadChildren([&views](const Engine::SceneObject& child) { AddViews(child, views); });
}
}  // namespace

std::set<std::string> UnknownNames() {
  std::set<std::string> unknown;
  for (Engine::Component* component : Engine::Scenes::FindAll<Engine::Component>(true)) {
    NamesOfComponent{*component, unknown}.ReadAll();
  }
  if (!Engine::EventSystem::Current() && !Engine::Scenes::FindAll<Engine::Canvas>().empty()) {
    unknown.insert("No scene has an EventSystem, so nobody can tap anything.");
  }
  return unknown;
}

std::set<std::string> UnknownNamesIn(const std::string& state) {
  std::set<std::string> unknown;
  std::vector<Morvent::AbstractView*> views;
  for (const Engine::Scene* scene : Engine::Scenes::All()) {
    for (const Engine::SceneObject* root : scene->Roots()) AddViews(*root, views);
  }
  for (Morvent::AbstractView* view : views) {
    if (std::ranges::count(view->Configuration().ShowOnStateList(), state) == 0) continue;
    for (Engine::Component* component : view->Owner().FindAllBelow<Engine::Component>(true)) {
      NamesOfComponent{*component, unknown}.ReadAll();
    }
  }
  return unknown;
}
