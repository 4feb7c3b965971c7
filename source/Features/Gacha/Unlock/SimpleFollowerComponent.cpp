#include "source/Features/Gacha/Unlock/SimpleFollowerComponent.h"

#include "engine/scene/SceneObject.h"

namespace Quib {

DESCRIBE(SimpleFollowerComponent, Engine::Component);

void SimpleFollowerComponent::HandleLateFrame() {
  if (!_target) return;
  Owner().SetPosition(_target->Position());
  Owner().SetRotation(_target->Rotation());
  // A child of the target already has the target's size.
  Owner().SetLocalScale(Owner().Parent() == _target ? Engine::Vector3{1, 1, 1} : _target->LocalScale());
}

}  // namespace Quib
