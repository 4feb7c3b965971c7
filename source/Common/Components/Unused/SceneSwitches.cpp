/*
 * Forwards calls without data to the message router or to the resource system. The components keep
 * no state, so their methods can be called in any order and any number of times.
 */
#include "source/Common/Components/Unused/SceneSwitches.h"

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Components/Unused/AnimationMessages.h"

namespace Quib {

DESCRIBE(AnimationMessageInvoker, Engine::Component, ToggleOn, ToggleOff);
DESCRIBE(ForceUnloadAssetTexture, Engine::Component);

void AnimationMessageInvoker::ToggleOn() { Morvent::MessageRouter::RaiseMessage(ToggleOnAnimationMessage()); }
void AnimationMessageInvoker::ToggleOff() { Morvent::MessageRouter::RaiseMessage(ToggleOffAnimationMessage()); }

void ForceUnloadAssetTexture::HandleDestruction() { Engine::Resources::ReleaseUnused(); }

}  // namespace Quib
