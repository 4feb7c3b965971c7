#pragma once

#include "source/Common/Bindings/AnimatedCollectionBinding.h"
#include "source/Common/Bindings/Unused/LegacyAnimatedCollectionBinding.h"

namespace Quib {

// Lets each item come in by the default clip of its player.
class LegacyAnimatedCollectionBinding : public TimedCollectionBinding {
  void DisplayItem(Engine::SceneObject& item) override;
  DESCRIBED(LegacyAnimatedCollectionBinding)
};

}  // namespace Quib
