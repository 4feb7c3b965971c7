#pragma once

#include "engine/physics/Physics.h"
#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

// Keeps its collider standing where another object is seen, on the mirrored side, too: rays then find what the player
// sees.
class SelectableObjectComponent : public BaseSceneComponent {
 public:
  Engine::Ref<ISceneObject> ReferenceSceneObject;  // none: it stays

  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::BoxCollider> _objectCollider;
  DESCRIBED(SelectableObjectComponent)
};

}  // namespace Quib
