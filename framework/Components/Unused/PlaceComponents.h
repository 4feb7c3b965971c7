#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

namespace Morvent {

// Components that fix, move or rotate their own object. Their fields are set in data and may be animated by clips.

struct KeepGlobalPosition : Engine::Component {
  bool ResetNow = false;             // while set, the object stays at its initial local position
  bool KeepPositionNow = false;      // keeps the captured position
  bool CaptureGlobalPosNow = false;  // captures the position once
  void CaptureGlobalPosition();
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  Engine::Vector3 _referencePosition, _referenceLocalPos;
  DESCRIBED(KeepGlobalPosition)
};

// Restores the rotation after the object or its parents have been rotated in the frame.
struct KeepGlobalRotation : Engine::Component {
  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  Engine::Quaternion _rotation;
  DESCRIBED(KeepGlobalRotation)
};

struct ForceGlobalRotation : Engine::Component {
  Engine::Vector3 Rotation;  // degrees; read once
  void HandleCreation() override;
  void HandleLateFrame() override;

 private:
  Engine::Quaternion _rotation;
  DESCRIBED(ForceGlobalRotation)
};

struct SimpleRotation : Engine::Component {
  Engine::Vector3 Speed;  // degrees per second about its own axes
  bool UnscaledTime = false;
  void HandleFrame() override;
  DESCRIBED(SimpleRotation)
};

struct SimpleRotationWithCurve : Engine::Component {
  Engine::Vector3 Axis;  // degrees per second where the curve is 1
  Engine::Curve Curve = Engine::Curve::Linear(0, 0, 1, 1);
  float Period = 1;  // in seconds; then the curve repeats
  bool UnscaledTime = false;
  void HandleFrame() override;

 private:
  float _elapsedTime = 0;
  DESCRIBED(SimpleRotationWithCurve)
};

struct SimpleLookAt : Engine::Component {
  Engine::Ref<Engine::SceneObject> Target;
  void HandleFrame() override;
  DESCRIBED(SimpleLookAt)
};

}  // namespace Morvent
