#pragma once

#include "engine/animation/Animator.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Somebody's hold on a character in a scene, from the moment at which it is asked for.
struct ICharacterInstanceHandle : IInstanceHandle<Engine::SceneObject> {
  virtual Engine::Ref<Engine::Animator> Animator() const = 0;  // none: it doesn't move
};

}  // namespace Quib
