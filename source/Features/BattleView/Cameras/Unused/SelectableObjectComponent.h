#pragma once

#include "engine/physics/Physics.h"
#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

// Keeps its collider where another object is seen, even if that one is mirrored, so that a ray hits what the player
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
