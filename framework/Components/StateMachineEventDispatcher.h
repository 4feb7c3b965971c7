#pragma once

#include "engine/animation/Animator.h"

namespace Morvent {

// Interfaces for components that react to an animator's states.
struct IAnimatorStateEnterHandler {
  virtual ~IAnimatorStateEnterHandler() = default;
  virtual void OnStateEnter(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) = 0;
};
struct IAnimatorStateUpdateHandler {
  virtual ~IAnimatorStateUpdateHandler() = default;
  virtual void OnStateUpdate(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) = 0;
};
struct IAnimatorStateExitHandler {
  virtual ~IAnimatorStateExitHandler() = default;
  virtual void OnStateExit(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) = 0;
};
// OnStateMove and OnStateIK are never called: the engine has neither root motion nor inverse kinematics.
struct IAnimatorStateMoveHandler {
  virtual ~IAnimatorStateMoveHandler() = default;
  virtual void OnStateMove(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) = 0;
};
struct IAnimatorStateIKHandler {
  virtual ~IAnimatorStateIKHandler() = default;
  virtual void OnStateIK(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) = 0;
};

// Added to the states of a controller; passes their events on to the components on the animator's object.
class StateMachineEventDispatcher : public Engine::StateBehaviour {
 public:
  bool CallInChildren = false, CallInParents = false;  // includes inactive objects

  void HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;
  void HandleStateUpdate(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;
  void HandleStateExit(Engine::Animator& animator, const Engine::StateInfo& info, int32_t layer) override;

 private:
  template <class T>
  std::vector<T*> Handlers(const Engine::Animator& animator) const;
  DESCRIBED(StateMachineEventDispatcher)
};

}  // namespace Morvent
