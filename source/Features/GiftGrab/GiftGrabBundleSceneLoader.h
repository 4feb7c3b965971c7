#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Scenes/BundleSceneLoader.h"

namespace Quib {

// Adds the scene of the hidden gifts, whose pictures are at hand as long as it is there.
class GiftGrabBundleSceneLoader : public BundleSceneLoader {
 public:
  void HandleSceneStart() override { StartRoutine(LoadWithGifts()); }

 private:
  Engine::Routine LoadWithGifts();
  DESCRIBED(GiftGrabBundleSceneLoader)
};

}  // namespace Quib
