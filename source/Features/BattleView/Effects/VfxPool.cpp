#include "source/Features/BattleView/Effects/VfxPool.h"

#include "engine/core/Error.h"

namespace Quib {

void VfxPool::AddVfxTemplate(const std::string&, VfxSceneObject&) { Engine::NotBuilt("VfxPool::AddVfxTemplate"); }
Engine::Ref<VfxSceneObject> VfxPool::GetVfxInstance(const std::string&) { Engine::NotBuilt("VfxPool::GetVfxInstance"); }

}  // namespace Quib
