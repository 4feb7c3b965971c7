#include "source/Common/Components/DeactivateMainCamera.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

DESCRIBE(DeactivateMainCamera, Engine::Component, EnableCamera, DisableCamera);

void DeactivateMainCamera::SetCameraActiveValue(bool isActive) {
  Morvent::MessageRouter::RaiseMessage(MainCameraActiveValueChanged{isActive});
}

}  // namespace Quib
