#include "source/Features/BattleView/Effects/VfxPool.h"

namespace Quib {

void VfxPool::AddVfxTemplate(const std::string& id, VfxSceneObject& vfxSceneObject) {
  _vfxs.try_emplace(id, std::vector{Engine::Ref(vfxSceneObject)});
}

Engine::Ref<VfxSceneObject> VfxPool::GetVfxInstance(const std::string& id) {
  const auto found = _vfxs.find(id);
  if (found == _vfxs.end()) return {};
  auto& copies = found->second;
  const auto idle = std::ranges::find_if(copies, [](const auto& copy) { return !copy->IsActive(); });
  if (idle != copies.end()) return *idle;
  const auto& original = copies.front();
  auto& copy = *Engine::Copy(original->Owner(), original->Owner().Parent()).Find<VfxSceneObject>();
  copy.RenderAtParticleLayer = true;
  return copies.emplace_back(copy);
}

}  // namespace Quib
