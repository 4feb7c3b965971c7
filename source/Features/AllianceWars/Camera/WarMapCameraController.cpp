#include "source/Features/AllianceWars/Camera/WarMapCameraController.h"

#include <algorithm>
#include <numbers>

#include "engine/render/Material.h"
#include "engine/ui/Pointer.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Camera/WarZoneNearCameraPositionsModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(WarMapCameraController, Engine::Component, _camera, _cameraMinLimits, _cameraMaxLimits, _cameraFarPosition,
         _cameraInEnlist, _nearCameraPositionsModel, _cameraNearFov, _cameraFarFov, _zoomSpeed, _inertiaFalloffSpeed,
         _curve, _squeezeDir, _scaleSpeed);

using Engine::Vector3;
using Morvent::MessageRouter;

void WarMapCameraController::HandleSceneStart() {
  MessageRouter::AddListener<EWarZone>(Engine::Bind<&WarMapCameraController::HandleZone>(this));
  SetNodeShaderValue(0);
  _allianceWarsFacade = The<AllianceWarsFacade>();
}

void WarMapCameraController::HandleDestruction() { SetNodeShaderValue(1); }

void WarMapCameraController::SetNodeShaderValue(float value) const {
  Engine::Properties::Global().Set("_DistanceTime", value);
  Engine::Properties::Global().Set("_SqueezeDir", _squeezeDir);
}

void WarMapCameraController::HandleFrame() {
  if (_allianceWarsFacade->IsEnlistmentPhase()) {
    _camera->Owner().SetPosition(_cameraInEnlist->Position());
    _camera->Owner().SetRotation(_cameraInEnlist->Rotation());
  } else if (_isZooming) {
    Zoom();
  } else if (_movingMap && !Engine::Input::IsHeld()) {
    Glide();
  }
}

// ---- Zooming

void WarMapCameraController::SetZoomLevelFar() {
  StartZoom(EZoomLevel::Far);
  OnStartZoomOutAnimation.Raise();
}

void WarMapCameraController::SetZoomLevelNear(EWarZone zone) {
  if (!_isZooming) GoNear(zone);
}

void WarMapCameraController::SetZoomLevelNearImmediately(EWarZone zone) {
  if (GoNear(zone)) _moveTime = 1;
}

// Returns false if the camera stays: it is near already, or the zone has no view of its own.
bool WarMapCameraController::GoNear(EWarZone zone) {
  if (_zoomLevel == EZoomLevel::Near) return false;
  const auto position = _nearCameraPositionsModel->FindTransformByWarZone(zone);
  if (!position) return false;
  _cameraNearPosition = position;
  StartZoom(EZoomLevel::Near);
  return true;
}

void WarMapCameraController::StartZoom(EZoomLevel level) {
  _zoomLevel = level;
  _isZooming = true;
  _movingMap = false;
  _moveTime = 0;
  _zoomStart = {_camera->Owner().Position(), _camera->Owner().Rotation(), _camera->FieldOfView};
  OnZoomChanged.Raise(EZoomLevel::InBetween);
}

static float Ease(float share) {
  share = std::clamp(share, 0.0f, 1.0f);
  return share * share * (3 - 2 * share);
}

void WarMapCameraController::Zoom() {
  _moveTime += Engine::Time::Delta();
  const float way = Ease(_moveTime * _zoomSpeed);
  const float share = Ease(way);
  const Pose target = Target();
  _camera->Owner().SetPosition(Engine::Lerp(_zoomStart.Position, target.Position, share));
  _camera->Owner().SetRotation(Engine::Slerp(_zoomStart.Rotation, target.Rotation, share));
  _camera->FieldOfView = Engine::Lerp(_zoomStart.FieldOfView, target.FieldOfView, share);
  const float nearness = _zoomLevel == EZoomLevel::Near ? way : 1 - way;
  SetNodeShaderValue(std::clamp(_curve.At(_scaleSpeed * nearness), 0.0f, 2.0f));
  if (way < 1) return;
  _isZooming = false;
  OnZoomChanged.Raise(_zoomLevel);
}

WarMapCameraController::Pose WarMapCameraController::Target() const {
  const bool isNear = _zoomLevel == EZoomLevel::Near;
  const Engine::SceneObject& place = isNear ? *_cameraNearPosition : *_cameraFarPosition;
  return {place.Position(), place.Rotation(), FitToScreen(isNear ? _cameraNearFov : _cameraFarFov)};
}

// A narrower screen shows the same width, and more above and below.
float WarMapCameraController::FitToScreen(float fieldOfView) const {
  constexpr float degrees = std::numbers::pi_v<float> / 180;
  const float wider = std::max(16.0f / 9 / _camera->Aspect(), 1.0f);
  return 2 * std::atan(std::tan(fieldOfView / 2 * degrees) * wider) / degrees;
}

// ---- Dragging while near

void WarMapCameraController::MoveMap(Vector3 delta) {
  if (_isZooming || _zoomLevel == EZoomLevel::Far) return;
  const float seconds = Engine::Time::Delta();
  _moveTime = 0;
  _inertiaInitialSpeed = seconds > 0 ? delta / seconds : Vector3();  // zero while the game is paused
  Shift(delta);
}

void WarMapCameraController::Glide() {
  _moveTime += Engine::Time::Delta();
  const float left = 1 - Ease(_moveTime * _inertiaFalloffSpeed);
  Shift(_inertiaInitialSpeed * left * Engine::Time::Delta());
}

// A camera that starts outside the box isn't pulled into it.
void WarMapCameraController::Shift(Vector3 step) {
  const Vector3 from = _cameraMinLimits->Position(), to = _cameraMaxLimits->Position();
  const auto keep = [](float value, float a, float b) { return std::clamp(value, std::min(a, b), std::max(a, b)); };
  const auto keepInBox = [&](Vector3 position) {
    return Vector3{keep(position.X, from.X, to.X), keep(position.Y, from.Y, to.Y), keep(position.Z, from.Z, to.Z)};
  };
  const Vector3 position = _camera->Owner().Position();
  const Vector3 moved = keepInBox(position + step) - keepInBox(position);
  _camera->Owner().SetPosition(position + moved);
  _movingMap = moved != Vector3();
}

}  // namespace Quib
