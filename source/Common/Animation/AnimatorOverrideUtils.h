#pragma once

#include <string>

#include "engine/animation/Animator.h"

namespace Quib {

// Controllers that play other clips in the states of a base.
struct AnimatorOverrideUtils {
  using Controller = Engine::Ref<Engine::AnimatorController>;
  static Controller CreateEmptyOverrideController(const Controller& runtimeController);
  static void CopyOverrideClips(const Controller& from, const Controller& to);
  // Puts newController's choice on top of what the animator plays: it decides for every clip of its own base, also that
  // one is not replaced; the others stay. Answers with the controller that the animator has now.
  static Controller UpdateAnimatorOverrideController(Engine::Animator& animator, const Controller& newController,
                                                     const std::string& newControllerName);
};

}  // namespace Quib
