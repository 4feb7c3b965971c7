#include "source/Features/BattleView/Effects/VfxSceneObject.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(VfxSceneObject, BaseSceneObject);

void VfxSceneObject::PlayOneShot(OnVfxFinishedCallback) { Engine::NotBuilt("VfxSceneObject::PlayOneShot"); }
void VfxSceneObject::PlayPersistent(OnVfxFinishedCallback) { Engine::NotBuilt("VfxSceneObject::PlayPersistent"); }
void VfxSceneObject::Stop() { Engine::NotBuilt("VfxSceneObject::Stop"); }

}  // namespace Quib
