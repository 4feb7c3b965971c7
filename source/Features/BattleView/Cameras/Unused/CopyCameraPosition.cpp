#include "source/Features/BattleView/Cameras/Unused/CopyCameraPosition.h"

#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"

namespace Quib {

DESCRIBE(CopyCameraPosition, Engine::Component, IsMirrorCamera);

void CopyCameraPosition::HandleFrame() {
  Engine::Ref<Engine::Component> camera = CameraHelperComponent::Instance();
  if (IsMirrorCamera) camera = MirrorCameraHelperComponent::Instance();
  if (camera) Owner().SetPosition(camera->Owner().Position());
}

}  // namespace Quib
