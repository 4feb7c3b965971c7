#include "source/Features/BattleView/Loading/MirrorTransform.h"

namespace Quib {

DESCRIBE(MirrorTransform, Engine::Component, Plane, OverrideTarget, TargetOverride, TargetOffsetOverride);

void MirrorTransform::SetTarget(Engine::Ref<Engine::SceneObject> newTarget,
                                Engine::Ref<Engine::SceneObject> positionOffsetTarget) {
  _target = std::move(newTarget);
  _positionOffsetTarget = std::move(positionOffsetTarget);
  SetEnabled(bool(_target));
  HandleLateFrame();  // a camera may already use this position in the same frame
}

void MirrorTransform::HandleSceneStart() {
  if (OverrideTarget && TargetOverride) SetTarget(TargetOverride, TargetOffsetOverride);
  SetEnabled(bool(_target));
}

static void Reflect(float& position, float& direction, float mirror) {
  position = 2 * mirror - position;
  direction = -direction;
}

void MirrorTransform::HandleLateFrame() {
  if (!_target) return SetEnabled(false);
  const Engine::Vector3 mirror = _positionOffsetTarget ? _positionOffsetTarget->Position() : Engine::Vector3();
  Engine::Vector3 position = _target->Position();
  Engine::Vector3 direction = _target->Forward();
  switch (Plane) {
    case MirrorPlane::YZ:
      Reflect(position.X, direction.X, mirror.X);
      break;
    case MirrorPlane::XZ:
      Reflect(position.Y, direction.Y, mirror.Y);
      break;
    case MirrorPlane::XY:
      Reflect(position.Z, direction.Z, mirror.Z);
      break;
  }
  Owner().SetForward(direction);
  Owner().SetPosition(position);
}

}  // namespace Quib
