#include "source/Common/Components/Unused/SceneSwitches.h"

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Components/AnimationMessages.h"

namespace Quib {

DESCRIBE(DeactivateMainCamera, Engine::Component, EnableCamera, DisableCamera);
DESCRIBE(ForceUnloadAssetTexture, Engine::Component);

void DeactivateMainCamera::SetCameraActiveValue(bool isActive) {
  Morvent::MessageRouter::RaiseMessage(MainCameraActiveValueChanged{isActive});
}

void ForceUnloadAssetTexture::HandleDestruction() { Engine::Resources::ReleaseUnused(); }

}  // namespace Quib
