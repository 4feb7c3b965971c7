#include "source/Features/BattleView/Effects/VfxManager.h"

#include "engine/core/Error.h"

namespace Quib {

void VfxInstance::Stop() { Engine::NotBuilt("VfxInstance::Stop"); }

void VfxManager::AddVfxTemplate(const std::string&, VfxSceneObject&) { Engine::NotBuilt("VfxManager::AddVfxTemplate"); }
void VfxManager::PlayVfxOneShotAndFollow(const std::string&, const std::string&) {
  Engine::NotBuilt("VfxManager::PlayVfxOneShotAndFollow");
}
void VfxManager::PlayVfxOneShotAtPosition(const std::string&, const std::string&) {
  Engine::NotBuilt("VfxManager::PlayVfxOneShotAtPosition");
}
void VfxManager::PlayVfxOneShotOnGround(const std::string&, const ISceneObject&) {
  Engine::NotBuilt("VfxManager::PlayVfxOneShotOnGround");
}
VfxInstance VfxManager::PlayVfxPersistentAtPosition(const std::string&, const ISceneObject&, bool) {
  Engine::NotBuilt("VfxManager::PlayVfxPersistentAtPosition");
}
VfxInstance VfxManager::PlayVfxPersistentAndFollow(const std::string&, const ISceneObject&) {
  Engine::NotBuilt("VfxManager::PlayVfxPersistentAndFollow");
}

}  // namespace Quib
