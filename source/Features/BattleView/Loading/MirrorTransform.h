#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

ENUM(MirrorPlane, YZ, XZ, XY)

// Keeps its object at the mirror image of another one, and turned like that image.
class MirrorTransform : public Engine::Component {
 public:
  MirrorPlane Plane = MirrorPlane::YZ;

  // Without a target it stays where it is. The mirror goes through `positionOffsetTarget`, or else through the origin.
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
