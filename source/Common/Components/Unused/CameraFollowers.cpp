/*
 * Copies another camera's field of view each frame; if either camera is missing at creation, the
 * component disables itself.
 */
#include "source/Common/Components/Unused/CameraFollowers.h"

namespace Quib {

DESCRIBE(CopyCameraFov, Engine::Component, CopyTarget);

// ---- As wide as another

void CopyCameraFov::HandleCreation() {
  _ownCamera = Owner().Find<Engine::Camera>();
  if (!_ownCamera || !CopyTarget) SetEnabled(false);
}

void CopyCameraFov::HandleFrame() {
  if (_ownCamera && CopyTarget) _ownCamera->FieldOfView = CopyTarget->FieldOfView;
}

}  // namespace Quib
