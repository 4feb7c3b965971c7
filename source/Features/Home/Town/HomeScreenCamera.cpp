#include "source/Features/Home/Town/HomeScreenCamera.h"

namespace Quib {

DESCRIBE(HomeScreenCamera, Engine::Component, _targetCamera);

void HomeScreenCamera::HandleCreation() {
  if (_instance) return Engine::Destroy(this);
  _instance = this;
  if (!_targetCamera) _targetCamera = Owner().Find<Engine::Camera>();
}

void HomeScreenCamera::SetCameraEnabled(bool isEnabled) {
  if (_targetCamera) _targetCamera->SetEnabled(isEnabled);
}

}  // namespace Quib
