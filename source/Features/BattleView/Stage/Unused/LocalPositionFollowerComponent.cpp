/*
 * Repeats the copy on every frame, relative to each object's own parent, so under different
 * parents the two can stand apart.
 */
#include "source/Features/BattleView/Stage/Unused/LocalPositionFollowerComponent.h"

namespace Quib {

DESCRIBE(LocalPositionFollowerComponent, Engine::Component, _referenceTransform);

void LocalPositionFollowerComponent::HandleFrame() {
  if (!_referenceTransform) return;
  Owner().SetLocalPosition(_referenceTransform->LocalPosition());
  Owner().SetLocalRotation(_referenceTransform->LocalRotation());
  Owner().SetLocalScale(_referenceTransform->LocalScale());
}

}  // namespace Quib
