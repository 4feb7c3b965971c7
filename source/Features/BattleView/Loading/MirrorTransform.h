#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

ENUM(MirrorPlane, YZ, XZ, XY)

// Keeps its object where another one would stand in a mirror, and turned like that image.
class MirrorTransform : public Engine::Component {
 public:
  MirrorPlane Plane = MirrorPlane::YZ;

  // None: it stays where it is. The other object lies in the mirror; without one the mirror goes through the origin.
  void SetTarget(Engine::Ref<Engine::SceneObject> newTarget, Engine::Ref<Engine::SceneObject> positionOffsetTarget);

  void HandleSceneStart() override;
  void HandleLateFrame() override;

 private:
  bool OverrideTarget = false;  // true: it starts with these two
  Engine::Ref<Engine::SceneObject> TargetOverride, TargetOffsetOverride;
  Engine::Ref<Engine::SceneObject> _target, _positionOffsetTarget;
  DESCRIBED(MirrorTransform)
};

}  // namespace Quib
