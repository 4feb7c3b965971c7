#pragma once

#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

// Copies another object's local position, rotation and scale to its own.
class LocalPositionFollowerComponent : public Engine::Component {
 public:
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::SceneObject> _referenceTransform;
  DESCRIBED(LocalPositionFollowerComponent)
};

}  // namespace Quib
