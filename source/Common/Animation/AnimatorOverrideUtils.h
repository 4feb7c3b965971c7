#pragma once

#include <string>

#include "engine/animation/Animator.h"

namespace Quib {

// Controllers that play other clips in the states of a base.
struct AnimatorOverrideUtils {
  using Controller = Engine::Ref<Engine::AnimatorController>;
  static Controller CreateEmptyOverrideController(const Controller& runtimeController);
  static void CopyOverrideClips(const Controller& from, const Controller& to);
  // Adds the clips of newController to those that the animator plays already; the new ones win. Answers with the
  // controller that it has now.
  static Controller UpdateAnimatorOverrideController(Engine::Animator& animator, const Controller& newController,
                                                     const std::string& newControllerName);
};

}  // namespace Quib
