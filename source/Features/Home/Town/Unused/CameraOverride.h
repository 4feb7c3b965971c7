#pragma once

#include "engine/ui/Controls.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

ENUM(ECameraToUse, DefaultUICamera = 0, DefaultHomeScreenCamera = 1, DefaultAllianceWarsMapCamera = 2);

// Informs the other components of its object at the start which camera shows the object.
class CameraOverride : public ViewModel {
 public:
  ECameraToUse ECameraOption = ECameraToUse::DefaultUICamera;
  Engine::AuthoredEvent<Engine::Ref<Engine::Camera>> OnCameraOverride;

  void OnSceneStart() override;
  DESCRIBED(CameraOverride)
};

}  // namespace Quib
