#pragma once

#include "source/Common/Bindings/AnimatedCollectionBinding.h"

namespace Quib {

// Lets each item come in by the default clip of its player.
class LegacyAnimatedCollectionBinding : public TimedCollectionBinding {
  void DisplayItem(Engine::SceneObject& item) override;
  DESCRIBED(LegacyAnimatedCollectionBinding)
};

}  // namespace Quib
