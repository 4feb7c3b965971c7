#include "source/Game/Scenes/LutManager.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(LutManager, Engine::Component, _lutDefault);

void LutManager::SetLut(const Engine::Ref<Engine::Texture>&, float) { Engine::NotBuilt("LutManager::SetLut"); }
void LutManager::ResetShaders() { Engine::NotBuilt("LutManager::ResetShaders"); }
void LutManager::HandleCreation() { Engine::NotBuilt("LutManager::HandleCreation"); }
void LutManager::HandleEnable() { Engine::NotBuilt("LutManager::HandleEnable"); }
void LutManager::HandleDisable() { Engine::NotBuilt("LutManager::HandleDisable"); }

}  // namespace Quib
