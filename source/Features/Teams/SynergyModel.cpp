#include "source/Features/Teams/SynergyModel.h"

#include "source/Game/BattleData/SynergyCharacter.h"

namespace Quib {

void SynergyModel::AddTriggerCharacter(const SynergyCharacter& character, const std::vector<std::string>& tags) {
  ++TriggersCharactersCount;
  (character.IsEnemy() ? EnemyTriggerCharacterIds : TeamTriggerCharacterIds).insert(character.HashId);
  for (const std::string& tag : tags) ++TriggerTagsCount[tag];
}

int32_t SynergyModel::Value() const {
  return SynergyData->IsStackable ? TriggersCharactersCount : std::min(TriggersCharactersCount, 1);
}

std::string SynergyModel::ToString() const {
  return "\n" + std::string(13, ' ') + "* Additional Synergy Information:" + SynergyData->ToString();
}

}  // namespace Quib
