/*
 * Turns an authored function name into an operation of a view model above the object, and calls it
 * on Invoke. Creation, scene start, enabling and RefreshBinding look it up ahead of time and keep
 * the result in _targetMethod. With _bindOnCommand these lookups do nothing, and each Invoke
 * searches anew.
 */
#include "source/Common/Bindings/CommandBinding.h"

#include "source/Common/ViewModels/Commands.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

DESCRIBE(CommandBinding, Engine::Component, _methodName, _bindOnCommand, Invoke, RefreshBinding);

void CommandBinding::HandleCreation() { FindTargetMethod(); }

void CommandBinding::HandleSceneStart() {
  // Searches again only if the earlier lookups found nothing.
  if (!_targetMethod) FindTargetMethod();
}

void CommandBinding::HandleEnable() { FindTargetMethod(); }

void CommandBinding::RefreshBinding() {
  if (IsActiveAndEnabled()) FindTargetMethod();
}

void CommandBinding::FindTargetMethod() {
  if (!_bindOnCommand) _targetMethod = GetMethodByName();
}

void CommandBinding::Invoke() {
  if (_bindOnCommand) _targetMethod = GetMethodByName();
  if (!_targetMethod) return;
  CommandMethod method = *_targetMethod;  // copied, because the command may change the target
  method.InvokeMethod();
}

std::optional<CommandBinding::CommandMethod> CommandBinding::GetMethodByName() {
  return GetMethodByName(Owner(), _methodName);
}

std::optional<CommandBinding::CommandMethod> CommandBinding::GetMethodByName(
    Engine::Ref<Engine::SceneObject> commandBindingRoot, std::string_view methodName) {
  if (!commandBindingRoot || methodName.empty()) return std::nullopt;
  for (Quib::ViewModel* viewModel : commandBindingRoot->FindAllAbove<Quib::ViewModel>()) {
    // The first view model that answers ends the search, so a nearer one hides the same name
    // further out.
    auto found = viewModel->GetCommandBinding(methodName, *commandBindingRoot);
    if (!found) continue;
    const auto& parameters = found->MethodInfo->Parameters;
    // Only the first parameter counts. An operation without parameters leaves this null, and
    // InvokeMethod then passes no argument.
    const auto* parameterType = parameters.empty() ? nullptr : Engine::Type::Find(parameters[0]);
    return CommandMethod{this, viewModel, found->Target, found->MethodInfo, parameterType};
  }
  return std::nullopt;
}

void CommandBinding::CommandMethod::InvokeMethod() const {
  if (!Target) return;
  if (!ParameterType) {
    MethodInfo->Call(*Target, {});
  } else {
    // The component is looked up at the time of the call, not when the operation was found.
    const Engine::Any component = Sender->Owner().Find(*ParameterType);
    MethodInfo->Call(*Target, {&component, 1});
  }
}

}  // namespace Quib
