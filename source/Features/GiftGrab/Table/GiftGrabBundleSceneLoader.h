#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Scenes/BundleSceneLoader.h"

namespace Quib {

// Adds the scene of the hidden gifts, and keeps its pictures loaded as long as the scene exists.
class GiftGrabBundleSceneLoader : public BundleSceneLoader {
 public:
  void HandleSceneStart() override { StartRoutine(LoadWithGifts()); }

 private:
  Engine::Routine LoadWithGifts();
  DESCRIBED(GiftGrabBundleSceneLoader)
};

}  // namespace Quib
