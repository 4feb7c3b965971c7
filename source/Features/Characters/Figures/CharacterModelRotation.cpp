#include "source/Features/Characters/Figures/CharacterModelRotation.h"

#include <cmath>

namespace Quib {

DESCRIBE(CharacterModelRotation, Engine::Component, _target, _velocity, _goBackVelocity, _rotationCurve);

Engine::Event<> CharacterModelRotation::OnClicked;

void CharacterModelRotation::HandleSceneStart() {
  if (_target) _originalRotation = _target->Rotation();
}

void CharacterModelRotation::HandleBeginDrag(Engine::PointerEvent& event) {
  _goBackOriginalRotation = false;
  _previousPointerDragX = event.Position.X;
  if (_target) _yRotation = _target->Angles().Y;
}
void CharacterModelRotation::HandleDrag(Engine::PointerEvent& event) {
  const float pixels = event.Position.X - std::exchange(_previousPointerDragX, event.Position.X);
  _yRotation -= Engine::Time::Delta() * pixels * float(_velocity);
  if (!_target) return;
  const Engine::Vector3 angles = _target->Angles();
  _target->SetAngles({angles.X, _yRotation, angles.Z});
}
void CharacterModelRotation::HandleEndDrag(Engine::PointerEvent&) {
  if (!_target) return;
  _goBackOriginalRotation = true;
  _currentRotationTime = 0;
  _cacheRotation = _target->Rotation();
}

void CharacterModelRotation::HandleFrame() {
  if (!_goBackOriginalRotation || !_target) return;
  _currentRotationTime += _goBackVelocity * Engine::Time::Delta();
  const float part = std::clamp(_rotationCurve.At(_currentRotationTime), 0.f, 1.f);
  const Engine::Quaternion now = Engine::Slerp(_cacheRotation, _originalRotation, part);
  _target->SetRotation(now);
  const float nearness = now.X * _originalRotation.X + now.Y * _originalRotation.Y + now.Z * _originalRotation.Z +
                         now.W * _originalRotation.W;
  _goBackOriginalRotation = std::abs(nearness) <= 0.999999f;
}

void CharacterModelRotation::HandleClick(Engine::PointerEvent& event) {
  if (!event.IsDragging) OnClicked.Raise();
}

}  // namespace Quib
