#include "source/Features/Home/Town/Unused/CameraOverride.h"

#include "source/Features/Home/Town/HomeScreenCamera.h"

namespace Quib {

DESCRIBE(CameraOverride, ViewModel, ECameraOption, OnCameraOverride);

void CameraOverride::OnSceneStart() {
  const auto town = HomeScreenCamera::Instance();  // also the camera of the alliance wars' map
  const auto camera = ECameraOption == ECameraToUse::DefaultUICamera ? _uiCamera() : town ? town->GetCamera() : nullptr;
  if (camera) OnCameraOverride.Raise(camera);
}

}  // namespace Quib
