#include "source/Common/Components/CameraPropertiesCloner.h"

namespace Quib {

DESCRIBE(CameraPropertiesCloner, Engine::Component, CloneDepth, DepthIncrement);

void CameraPropertiesCloner::HandleCreation() {
  _camera = Owner().Find<Engine::Camera>();
  SetTarget(nullptr);
}

void CameraPropertiesCloner::SetTarget(Engine::Ref<Engine::Camera> newTarget) {
  _target = std::move(newTarget);
  SetEnabled(bool(_target));
  if (!_camera) return;
  _camera->SetEnabled(IsEnabled());
  if (IsEnabled()) CloneProperties();
}

void CameraPropertiesCloner::CloneProperties() {
  _camera->FieldOfView = _target->FieldOfView;
  if (CloneDepth) _camera->Depth = _target->Depth + float(DepthIncrement);
}

void CameraPropertiesCloner::HandleFrame() {
  if (!_target || !_camera) return;
  if (_target->IsEnabled() == _camera->IsEnabled() && Engine::IsNear(_target->FieldOfView, _camera->FieldOfView))
    return;
  CloneProperties();
  _camera->SetEnabled(_target->IsEnabled());
}

}  // namespace Quib
