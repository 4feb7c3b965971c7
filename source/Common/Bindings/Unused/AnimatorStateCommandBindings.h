#pragma once

#include <string>
#include <vector>

#include "framework/Components/StateMachineEventDispatcher.h"
#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// Calls its command when the animator on its object enters one of the named states.
class AnimatorStateEnterCommandBinding : public CommandBinding, public Morvent::IAnimatorStateEnterHandler {
 public:
  void OnStateEnter(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) override;

 private:
  std::vector<std::string> _stateNames;
  DESCRIBED(AnimatorStateEnterCommandBinding)
};

// The command runs when the animator leaves one of the states.
class AnimatorStateExitCommandBinding : public CommandBinding, public Morvent::IAnimatorStateExitHandler {
 public:
  void OnStateExit(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) override;

 private:
  std::vector<std::string> _stateNames;
  DESCRIBED(AnimatorStateExitCommandBinding)
};

}  // namespace Quib
