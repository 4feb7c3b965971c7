#include "source/Features/BattleView/Cameras/VadovParticleCamera.h"

namespace Quib {

DESCRIBE(VadovParticleCamera, Engine::Component);

void VadovParticleCamera::SetTargetCamera(const Engine::Ref<Engine::Camera>& target) { _targetCamera = target; }

void VadovParticleCamera::HandleLateFrame() {
  const auto camera = Owner().Find<Engine::Camera>();
  if (!camera) return;
  camera->SetEnabled(_targetCamera && _targetCamera->IsActiveAndEnabled());
  if (!camera->IsEnabled()) return;
  Owner().SetPosition(_targetCamera->Owner().Position());
  Owner().SetRotation(_targetCamera->Owner().Rotation());
  camera->FieldOfView = _targetCamera->FieldOfView;
  camera->Near = _targetCamera->Near;
  camera->Far = _targetCamera->Far;
  camera->IsMirrored = _targetCamera->IsMirrored;
}

}  // namespace Quib
