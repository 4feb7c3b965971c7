#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"

namespace Quib {

class ViewModel;

// Calls a function of a view model above it, the nearest one first. The function's name is authored. Derived classes
// decide when, by calling Invoke. The name may begin with the view model's class, or contain a path through the fields
// of a list element.
class CommandBinding : public Engine::Component {
 public:
  struct CommandMethod {
    Engine::Ref<CommandBinding> Sender;
    Engine::Ref<Quib::ViewModel> ViewModel;
    Engine::Ref<Engine::Object> Target;  // the view model, a list element or something that it holds
    const Engine::NamedOperation* MethodInfo = nullptr;
    const Engine::Type* ParameterType = nullptr;  // the component of the sender's object that is passed

    void InvokeMethod() const;
  };

  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleEnable() override;

  void Invoke();
  void RefreshBinding();
  std::optional<CommandMethod> GetMethodByName();
  std::optional<CommandMethod> GetMethodByName(Engine::Ref<Engine::SceneObject> commandBindingRoot,
                                               std::string_view methodName);

 protected:
  bool _hasTargetMethod() const { return _targetMethod.has_value(); }

 private:
  void FindTargetMethod();

  std::string _methodName;
  bool _bindOnCommand = false;  // looks for the operation each time, not before
  std::optional<CommandMethod> _targetMethod;
  DESCRIBED(CommandBinding)
};

}  // namespace Quib
