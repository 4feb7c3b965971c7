#include "source/Features/BattleView/Effects/MaterialSwapManager.h"

#include "engine/core/Error.h"

namespace Quib {

void MaterialSwapManager::UpdatePersistentEffect(const PlayMaterialEventArgs&) {
  Engine::NotBuilt("MaterialSwapManager::UpdatePersistentEffect");
}
void MaterialSwapManager::UpdatePersistentEffectCount(const std::string&, int32_t, float) {
  Engine::NotBuilt("MaterialSwapManager::UpdatePersistentEffectCount");
}
void MaterialSwapManager::BlinkColorOnce(const PlayMaterialEventArgs&) {
  Engine::NotBuilt("MaterialSwapManager::BlinkColorOnce");
}
void MaterialSwapManager::ChangeMaterialShader(const std::string&, bool) {
  Engine::NotBuilt("MaterialSwapManager::ChangeMaterialShader");
}
void MaterialSwapManager::ChangeMaterialShader(bool) { Engine::NotBuilt("MaterialSwapManager::ChangeMaterialShader"); }
void MaterialSwapManager::ResetDefaultShaders() { Engine::NotBuilt("MaterialSwapManager::ResetDefaultShaders"); }

}  // namespace Quib
