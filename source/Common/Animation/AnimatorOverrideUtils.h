#pragma once

#include <string>

#include "engine/animation/Animator.h"

namespace Quib {

// Functions for controllers that replace the clips in the states of a base controller.
struct AnimatorOverrideUtils {
  using Controller = Engine::Ref<Engine::AnimatorController>;
  static Controller CreateEmptyOverrideController(const Controller& runtimeController);
  static void CopyOverrideClips(const Controller& from, const Controller& to);
  // Adds newController's clips to those that the animator plays, and returns the resulting controller of the animator.
  // A clip of its base that newController doesn't replace is played as in the base again. All other clips stay.
  static Controller UpdateAnimatorOverrideController(Engine::Animator& animator, const Controller& newController,
                                                     const std::string& newControllerName);
};

}  // namespace Quib
