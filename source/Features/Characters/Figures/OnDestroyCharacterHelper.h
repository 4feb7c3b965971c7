#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// Notifies its listener when its scene object is destroyed, whatever the cause.
class OnDestroyCharacterHelper : public Engine::Component {
 public:
  Engine::Callback<void(Engine::SceneObject&)> OnBeingDestroyed;  // called once

  void HandleDestruction() override;
  DESCRIBED(OnDestroyCharacterHelper)
};

}  // namespace Quib
