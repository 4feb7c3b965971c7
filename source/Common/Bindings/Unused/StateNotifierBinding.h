#pragma once

#include <string>

#include "engine/animation/Animator.h"

namespace Quib {

class ViewModel;

// Stands on a state of a controller and calls an operation of the view models above the animator, nearest first, when
// the state is entered and when it is left. It takes nothing, or (Engine::Animator&, Engine::StateInfo, int32_t layer).
class StateNotifierBinding : public Engine::StateBehaviour {
 public:
  void HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;
  void HandleStateExit(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;

  static const Engine::NamedOperation* ResolveMethod(const ViewModel& viewModel, const std::string& name);
  static void TryInvoke(const Engine::SceneObject& object, const std::string& name, Engine::Animator& animator,
                        const Engine::StateInfo& info, int32_t layer);

 private:
  std::string _onStateEnterMethodBinding, _onStateExitMethodBinding;
  DESCRIBED(StateNotifierBinding)
};

}  // namespace Quib
