#include "source/Features/BattleView/Loading/VadovViewLoader.h"

namespace Quib {

Engine::Routine VadovViewLoader::AddCharacter(Engine::Ref<Battle::VadovCharacter>, int32_t) {
  Engine::NotBuilt("VadovViewLoader::AddCharacter");
}
Engine::Routine VadovViewLoader::AddStatusVfx() { Engine::NotBuilt("VadovViewLoader::AddStatusVfx"); }
Engine::Routine VadovViewLoader::LoadBossMusic() { Engine::NotBuilt("VadovViewLoader::LoadBossMusic"); }
void VadovViewLoader::SetRegion(const std::string&) { Engine::NotBuilt("VadovViewLoader::SetRegion"); }

}  // namespace Quib
