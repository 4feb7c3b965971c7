#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// Begins an effect also while the game's time stands still.
class ParticleUnscaledTime : public Engine::Component {
 public:
  Engine::Ref<Engine::ParticleSystem> Target;
  void HandleSceneStart() override;
  DESCRIBED(ParticleUnscaledTime)
};

}  // namespace Quib
