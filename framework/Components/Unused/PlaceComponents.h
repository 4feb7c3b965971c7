#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

namespace Morvent {

// Components that hold or turn their own object. Authors set their fields, and clips may switch them.

struct KeepGlobalPosition : Engine::Component {
  bool ResetNow = false;             // back to the local position of the beginning, as long as it is set
  bool KeepPositionNow = false;      // stays where it was captured
  bool CaptureGlobalPosNow = false;  // once
  void CaptureGlobalPosition();
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  Engine::Vector3 _referencePosition, _referenceLocalPos;
  DESCRIBED(KeepGlobalPosition)
};

// Undoes whatever turned the object or its parents in the frame.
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
  float Period = 1;  // seconds, after which the curve begins anew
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
