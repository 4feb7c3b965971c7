#include "source/Common/Animation/AnimatorOverrideUtils.h"

namespace Quib {

using Controller = AnimatorOverrideUtils::Controller;

Controller AnimatorOverrideUtils::CreateEmptyOverrideController(const Controller& runtimeController) {
  auto controller = Engine::CreateAsset<Engine::AnimatorController>();
  controller->Base = runtimeController;
  return controller;
}

void AnimatorOverrideUtils::CopyOverrideClips(const Controller& from, const Controller& to) {
  for (const auto& [original, replacement] : from->Clips()) to->Overrides[original->Name] = replacement;
}

Controller AnimatorOverrideUtils::UpdateAnimatorOverrideController(Engine::Animator& animator,
                                                                   const Controller& newController,
                                                                   const std::string& newControllerName) {
  const Controller current = animator.Controller();
  const bool isOverride = current && current->Base;
  Controller controller = CreateEmptyOverrideController(isOverride ? current->Base : current);
  controller->Name = newControllerName;
  if (isOverride) CopyOverrideClips(current, controller);
  CopyOverrideClips(newController, controller);
  animator.SetController(controller);
  return controller;
}

}  // namespace Quib
