/*
 * Starts the ClipPlayer of an item when it is displayed; an item without one is left as it is.
 */
#include "source/Common/Bindings/Unused/LegacyAnimatedCollectionBinding.h"

#include "engine/animation/Animator.h"

namespace Quib {

DESCRIBE(LegacyAnimatedCollectionBinding, TimedCollectionBinding);

void LegacyAnimatedCollectionBinding::DisplayItem(Engine::SceneObject& item) {
  if (const auto animation = item.Find<Engine::ClipPlayer>()) animation->Play();
}

}  // namespace Quib
