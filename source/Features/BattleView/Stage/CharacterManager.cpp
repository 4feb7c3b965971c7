#include "source/Features/BattleView/Stage/CharacterManager.h"

#include "engine/core/Error.h"

namespace Quib {

void CharacterManager::AddCharacter(Battle::EVadovTeam, int32_t, const std::string&, ISceneObject&) {
  Engine::NotBuilt("CharacterManager::AddCharacter");
}
std::vector<Engine::Ref<ISceneObject>> CharacterManager::AllCharacters() const {
  Engine::NotBuilt("CharacterManager::AllCharacters");
}
Battle::EVadovTeam CharacterManager::GetCharacterTeam(const std::string&) const {
  Engine::NotBuilt("CharacterManager::GetCharacterTeam");
}
void CharacterManager::SetVadovAttacker(const std::string&) { Engine::NotBuilt("CharacterManager::SetVadovAttacker"); }
void CharacterManager::SetVadovDefenders(const std::vector<std::string>&) {
  Engine::NotBuilt("CharacterManager::SetVadovDefenders");
}

}  // namespace Quib
