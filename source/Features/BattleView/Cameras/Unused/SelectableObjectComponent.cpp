#include "source/Features/BattleView/Cameras/Unused/SelectableObjectComponent.h"

namespace Quib {

DESCRIBE(SelectableObjectComponent, BaseSceneComponent);

void SelectableObjectComponent::HandleSceneStart() {
  _objectCollider = Owner().Require<Engine::BoxCollider>();
  _objectCollider->IsTrigger = true;
}

void SelectableObjectComponent::HandleFrame() {
  if (!ReferenceSceneObject) return;
  const float halfHeight = _objectCollider->WorldSize().Y / 2;
  Owner().SetPosition(ReferenceSceneObject->RenderPosition() + Engine::Vector3{0, halfHeight, 0});
}

}  // namespace Quib
