#include "framework/Components/StateMachineEventDispatcher.h"

#include <algorithm>

namespace Morvent {

DESCRIBE(StateMachineEventDispatcher, Engine::StateBehaviour, CallInChildren, CallInParents);

template <class T>
std::vector<T*> StateMachineEventDispatcher::Handlers(const Engine::Animator& animator) const {
  const Engine::SceneObject& object = animator.Owner();
  std::vector<T*> handlers = CallInChildren ? object.FindAllBelow<T>(true) : object.FindAll<T>();
  if (!CallInParents) return handlers;
  for (T* above : object.FindAllAbove<T>(true)) {
    if (std::ranges::find(handlers, above) == handlers.end()) handlers.push_back(above);
  }
  return handlers;
}

void StateMachineEventDispatcher::HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info,
                                                   int32_t layer) {
  for (auto* handler : Handlers<IAnimatorStateEnterHandler>(animator)) handler->OnStateEnter(animator, info, layer);
}

void StateMachineEventDispatcher::HandleStateUpdate(Engine::Animator& animator, const Engine::StateInfo& info,
                                                    int32_t layer) {
  for (auto* handler : Handlers<IAnimatorStateUpdateHandler>(animator)) handler->OnStateUpdate(animator, info, layer);
}

void StateMachineEventDispatcher::HandleStateExit(Engine::Animator& animator, const Engine::StateInfo& info,
                                                  int32_t layer) {
  for (auto* handler : Handlers<IAnimatorStateExitHandler>(animator)) handler->OnStateExit(animator, info, layer);
}

}  // namespace Morvent
