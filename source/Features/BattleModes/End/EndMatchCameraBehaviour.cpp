#include "source/Features/BattleModes/End/EndMatchCameraBehaviour.h"

#include <cmath>

#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"

namespace Quib {

DESCRIBE(EndMatchCameraBehaviour, Engine::Component, TargetPosition, FinalRotation, UseRotation, TimeToComplete,
         StartDelay);

void EndMatchCameraBehaviour::StartShowCrate(Engine::Callback<void()> callback) {
  const auto cameras = MaestroCameraComponent::Instance();
  const auto camera = cameras ? cameras->CurrentCamera() : nullptr;
  _camera = camera ? &camera->Owner() : nullptr;
  if (_camera) {
    _initialPosition = _camera->Position();
    _initialRotation = _camera->Rotation();
  }
  _delay = StartDelay;
  _fraction = 0;
  _callback = std::move(callback);
  SetEnabled(true);
}

// Moves on an arc around the world's origin, changing the distance evenly.
static Engine::Vector3 MoveAround(Engine::Vector3 from, Engine::Vector3 to, float part) {
  const float fromLength = from.Length(), toLength = to.Length();
  if (fromLength == 0 || toLength == 0) return Engine::Lerp(from, to, part);
  const float angle = std::acos(std::clamp(Engine::Dot(from, to) / (fromLength * toLength), -1.f, 1.f));
  const float sine = std::sin(angle);
  if (sine < 1e-4f) return Engine::Lerp(from, to, part);
  const Engine::Vector3 direction =
      from * (std::sin((1 - part) * angle) / (sine * fromLength)) + to * (std::sin(part * angle) / (sine * toLength));
  return direction * std::lerp(fromLength, toLength, part);
}

void EndMatchCameraBehaviour::HandleFrame() {
  if (!_camera) return SetEnabled(false);
  if (_delay > 0) {
    _delay -= Engine::Time::Delta();
    return;
  }
  _fraction += Engine::Time::Delta() / (TimeToComplete > 0 ? TimeToComplete : 1);
  const float part = std::min(_fraction, 1.f);
  _camera->SetPosition(MoveAround(_initialPosition, TargetPosition, part));
  if (UseRotation) {
    _camera->SetRotation(Engine::Slerp(_initialRotation, Engine::Quaternion::FromAngles(FinalRotation), part));
  }
  if (_fraction >= 1) Finish();
}

void EndMatchCameraBehaviour::Finish() {
  SetEnabled(false);
  if (const auto callback = std::exchange(_callback, {})) callback();
}

}  // namespace Quib
