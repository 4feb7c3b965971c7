#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

ENUM(MirrorPlane, YZ, XZ, XY)

// Keeps its object at the mirrored position and rotation of another one.
class MirrorTransform : public Engine::Component {
 public:
  MirrorPlane Plane = MirrorPlane::YZ;

  // Without a target it stays where it is. The mirror plane goes through `positionOffsetTarget`, or through the origin.
  void SetTarget(Engine::Ref<Engine::SceneObject> newTarget, Engine::Ref<Engine::SceneObject> positionOffsetTarget);

  void HandleSceneStart() override;
  void HandleLateFrame() override;

 private:
  bool OverrideTarget = false;  // the scene names the first target
  Engine::Ref<Engine::SceneObject> TargetOverride, TargetOffsetOverride;
  Engine::Ref<Engine::SceneObject> _target, _positionOffsetTarget;
  DESCRIBED(MirrorTransform)
};

}  // namespace Quib
