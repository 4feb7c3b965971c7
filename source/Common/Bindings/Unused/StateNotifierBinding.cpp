/*
 * Passes the state changes of an animator on to view models. Enter and exit have an operation name
 * each, which is looked up in every view model found from the animator's object upwards. Those
 * without a fitting operation are skipped; the call doesn't stop at the first that has one.
 */
#include "source/Common/Bindings/Unused/StateNotifierBinding.h"

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

DESCRIBE(StateNotifierBinding, Engine::StateBehaviour, _onStateEnterMethodBinding, _onStateExitMethodBinding);

void StateNotifierBinding::HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) {
  TryInvoke(animator.Owner(), _onStateEnterMethodBinding, animator, info, layer);
}

void StateNotifierBinding::HandleStateExit(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) {
  TryInvoke(animator.Owner(), _onStateExitMethodBinding, animator, info, layer);
}

const Engine::NamedOperation* StateNotifierBinding::ResolveMethod(const ViewModel& viewModel, const std::string& name) {
  // The types and their order must match the arguments array in TryInvoke.
  static const std::vector<std::type_index> ofState{typeid(Engine::Animator), typeid(Engine::StateInfo),
                                                    typeid(int32_t)};
  const auto* method = viewModel.GetType().FindOperation(name);
  return method && (method->Parameters.empty() || method->Parameters == ofState) ? method : nullptr;
}

void StateNotifierBinding::TryInvoke(const Engine::SceneObject& object, const std::string& name,
                                     Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) {
  // A state may name an operation for only one of the two events.
  if (name.empty()) return;
  for (ViewModel* viewModel : object.FindAllAbove<ViewModel>()) {
    const auto* method = ResolveMethod(*viewModel, name);
    if (!method) continue;
    const Engine::Any arguments[] = {animator, info, layer};
    // ResolveMethod lets through only zero or three parameters, so the span holds none of the
    // arguments or all of them.
    method->Call(*viewModel, std::span(arguments, method->Parameters.size()));
  }
}

}  // namespace Quib
