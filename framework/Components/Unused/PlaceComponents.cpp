#include "framework/Components/Unused/PlaceComponents.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"

namespace Morvent {

DESCRIBE(KeepGlobalPosition, Engine::Component, ResetNow, KeepPositionNow, CaptureGlobalPosNow, CaptureGlobalPosition);
DESCRIBE(KeepGlobalRotation, Engine::Component);
DESCRIBE(ForceGlobalRotation, Engine::Component, Rotation);
DESCRIBE(SimpleRotation, Engine::Component, Speed, UnscaledTime);
DESCRIBE(SimpleRotationWithCurve, Engine::Component, Axis, Curve, Period, UnscaledTime);
DESCRIBE(SimpleLookAt, Engine::Component, Target);

static float FrameTime(bool isUnscaled) { return isUnscaled ? Engine::Time::UnscaledDelta() : Engine::Time::Delta(); }

static void Turn(Engine::SceneObject& object, Engine::Vector3 degrees) {
  object.SetLocalRotation(object.LocalRotation() * Engine::Quaternion::FromAngles(degrees));
}

void KeepGlobalPosition::HandleCreation() { _referenceLocalPos = Owner().LocalPosition(); }
void KeepGlobalPosition::CaptureGlobalPosition() { _referencePosition = Owner().Position(); }

void KeepGlobalPosition::HandleFrame() {
  if (ResetNow) Owner().SetLocalPosition(_referenceLocalPos);
  if (std::exchange(CaptureGlobalPosNow, false)) CaptureGlobalPosition();
  if (KeepPositionNow) Owner().SetPosition(_referencePosition);
}

void KeepGlobalRotation::HandleCreation() { _rotation = Owner().Rotation(); }
void KeepGlobalRotation::HandleLateFrame() { Owner().SetRotation(_rotation); }

void ForceGlobalRotation::HandleCreation() { _rotation = Engine::Quaternion::FromAngles(Rotation); }
void ForceGlobalRotation::HandleLateFrame() { Owner().SetRotation(_rotation); }

void SimpleRotation::HandleFrame() { Turn(Owner(), Speed * FrameTime(UnscaledTime)); }

void SimpleRotationWithCurve::HandleFrame() {
  if (!(Period > 0)) return;
  float passed = FrameTime(UnscaledTime);
  float time = _elapsedTime + passed;
  _elapsedTime = std::clamp(time - std::floor(time / Period) * Period, 0.0f, Period);
  Turn(Owner(), Axis * Curve.At(_elapsedTime) * passed);
}

void SimpleLookAt::HandleFrame() {
  if (Target) Owner().SetForward(Target->Position() - Owner().Position());
}

}  // namespace Morvent
