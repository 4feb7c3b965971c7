#include "source/Features/Home/Town/CameraInputManager.h"

#include "engine/physics/Physics.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/Home/Town/IInteractable.h"
#include "source/Game/Scenes/InputHelper.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(CameraInputManager, Engine::Component, _type, _camera, _cameraParent, _minPosTransform, _maxPosTransform,
         _defaultLayer, _tutorialLayer, _delayAndDistanceCurve, _minDeltaToCancelInteraction, _panSpeed,
         _inertiaFilterStrength, _inertiaDrag);

// Added here, not in HandleEnable, because the message also switches this object on again.
void CameraInputManager::HandleCreation() {
  MessageRouter::AddListener<SetInputMessage>(Engine::Bind<&CameraInputManager::HandleInput>(this));
}
void CameraInputManager::HandleSceneStart() {
  MessageRouter::AddListener<CentralizeCameraMessage>(Engine::Bind<&CameraInputManager::HandleCentralize>(this));
  _place = The<PlaceInTown>();
  if (_place->X && TutorialStatus::IsCompleted()) SetRigPosition(KeepOnStreet(*_place->X));
}
// Without this, the next touch that hits nothing would tap the old target.
void CameraInputManager::HandleDisable() { DropTarget(); }
void CameraInputManager::HandleInput(const SetInputMessage& message) { Owner().SetActive(message.Input == _type); }

void CameraInputManager::HandleFrame() {
  if (_isAutoPanEnabled) PanBySelf();
  if (_isAutoPanEnabled) return;
  const auto touches = InputHelper::GetTouchData(1);
  if (touches.empty()) return Coast();
  switch (touches[0].Phase) {
    case Engine::TouchPhase::Began:
      return BeginTouch(touches[0]);
    case Engine::TouchPhase::Moved:
      return MoveTouch(touches[0]);
    case Engine::TouchPhase::Stationary:
      return;
    case Engine::TouchPhase::Ended:
      EndTouch();
      break;
    case Engine::TouchPhase::Cancelled:
      DropTarget();
  }
  _mustWaitZeroTouch = true;
}

// ---- Touches

void CameraInputManager::BeginTouch(const Engine::Touch& touch) {
  if (_mustWaitZeroTouch) return;
  _touchOrigin = touch.Position;
  _lastMoveSpeed = 0;
  const bool isFree = TutorialStatus::IsCompleted();
  if (isFree && Engine::EventSystem::IsOverUi(touch.Position)) {
    _mustWaitZeroTouch = true;
    return;
  }
  const auto layers = isFree ? _defaultLayer : _tutorialLayer;
  const auto hit = Engine::CastRay(_camera->RayThrough(touch.Position), INFINITY, layers.Bits);
  const auto target = hit ? hit->Object->Find<IInteractable>() : nullptr;
  if (!target) return;
  _target = target;
  _target->NotifyFocus();
}

void CameraInputManager::MoveTouch(const Engine::Touch& touch) {
  if (_mustWaitZeroTouch || !TutorialStatus::IsCompleted()) return;
  if ((touch.Position - _touchOrigin).Length() >= _minDeltaToCancelInteraction) DropTarget();
  const auto worldX = [this](Engine::Vector2 position) {
    const Engine::Ray ray = _camera->RayThrough(position);
    return ray.Origin.X + ray.Direction.X;
  };
  const float distance = _panSpeed * (worldX(touch.Position) - worldX(touch.Position - touch.Delta));
  const float seconds = Engine::Time::Delta();
  const float speed = seconds > 0 ? distance / seconds : 0;  // the game's time may be paused
  _lastMoveSpeed = speed + (_lastMoveSpeed - speed) * std::clamp(_inertiaFilterStrength * seconds, 0.0f, 1.0f);
  Translate(distance);
}

void CameraInputManager::EndTouch() {
  if (!_target) return;
  if (!SpamBlocker::IsSpamFree()) return DropTarget();
  SpamBlocker::BlockSpam();
  std::exchange(_target, nullptr)->NotifyClick();
}

void CameraInputManager::DropTarget() {
  if (const auto target = std::exchange(_target, nullptr)) target->NotifyLostFocus();
}

// ---- The camera

void CameraInputManager::Coast() {
  _mustWaitZeroTouch = false;
  const float seconds = Engine::Time::Delta();
  _lastMoveSpeed *= 1 - std::clamp(seconds * _inertiaDrag, 0.0f, 1.0f);
  Translate(_lastMoveSpeed * seconds);
}

void CameraInputManager::Translate(float distance) {
  const float x = _cameraParent->Position().X;
  const float wanted = x - distance;
  if (KeepOnStreet(wanted) == wanted) return SetRigPosition(wanted);
  _lastMoveSpeed = 0;
  SetRigPosition(KeepOnStreet(x));
}

float CameraInputManager::KeepOnStreet(float x) const {
  return std::clamp(x, _minPosTransform->Position().X, _maxPosTransform->Position().X);
}
void CameraInputManager::SetRigPosition(float x) {
  const Engine::Vector3 position = _cameraParent->Position();
  if (position.X == x) return;
  _cameraParent->SetPosition({x, position.Y, position.Z});
  if (_place) _place->X = x;  // missing while the game restarts
}

void CameraInputManager::HandleCentralize(const CentralizeCameraMessage& message) {
  _mustWaitZeroTouch = true;
  _lastMoveSpeed = 0;
  DropTarget();
  const float from = _cameraParent->Position().X;
  const float to = KeepOnStreet(message.WorldPos.X);
  _xPositionSmoothedStep.SetValue(from, to, _delayAndDistanceCurve.At(std::abs(to - from)));
  _isAutoPanEnabled = true;
  const auto replaced = std::exchange(_pendingCameraPanCallback, message.Callback);
  if (replaced && !(replaced == message.Callback)) replaced();
}

void CameraInputManager::PanBySelf() {
  SetRigPosition(_xPositionSmoothedStep.GetValue());
  if (!_xPositionSmoothedStep.Finished()) return;
  _isAutoPanEnabled = false;
  // The callback may start another movement.
  if (const auto arrived = std::exchange(_pendingCameraPanCallback, {})) arrived();
}

}  // namespace Quib
