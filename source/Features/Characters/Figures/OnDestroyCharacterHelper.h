#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// Tells when its scene object is destroyed, by whomever.
class OnDestroyCharacterHelper : public Engine::Component {
 public:
  Engine::Callback<void(Engine::SceneObject&)> OnBeingDestroyed;  // heard once

  void HandleDestruction() override;
  DESCRIBED(OnDestroyCharacterHelper)
};

}  // namespace Quib
