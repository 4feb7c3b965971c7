#include "source/Common/Components/Unused/SceneSwitches.h"

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Components/Unused/AnimationMessages.h"

namespace Quib {

DESCRIBE(AnimationMessageInvoker, Engine::Component, ToggleOn, ToggleOff);
DESCRIBE(DeactivateMainCamera, Engine::Component, EnableCamera, DisableCamera);
DESCRIBE(ForceUnloadAssetTexture, Engine::Component);

void AnimationMessageInvoker::ToggleOn() { Morvent::MessageRouter::RaiseMessage(ToggleOnAnimationMessage()); }
void AnimationMessageInvoker::ToggleOff() { Morvent::MessageRouter::RaiseMessage(ToggleOffAnimationMessage()); }

void DeactivateMainCamera::SetCameraActiveValue(bool isActive) {
  Morvent::MessageRouter::RaiseMessage(MainCameraActiveValueChanged{isActive});
}

void ForceUnloadAssetTexture::HandleDestruction() { Engine::Resources::ReleaseUnused(); }

}  // namespace Quib
