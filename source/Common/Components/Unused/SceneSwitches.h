#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Lets the events of an animation say ToggleOnAnimationMessage and ToggleOffAnimationMessage.
class AnimationMessageInvoker : public Engine::Component {
 public:
  void ToggleOn();
  void ToggleOff();
  DESCRIBED(AnimationMessageInvoker)
};

// When its object is destroyed, frees all assets that are no longer used.
class ForceUnloadAssetTexture : public Engine::Component {
 public:
  void HandleDestruction() override;
  DESCRIBED(ForceUnloadAssetTexture)
};

}  // namespace Quib
