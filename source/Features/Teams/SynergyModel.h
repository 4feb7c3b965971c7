#pragma once

#include <memory>
#include <set>

#include "source/Game/BattleData/SynergyData.h"

namespace Quib {

// A synergy and the characters that it connects now. Characters are named by the hashes of their ids.
struct SynergyModel {
  static constexpr int32_t INJECTABLE_SKILL_OWNER_HASH_ID = -1;

  std::shared_ptr<const Quib::SynergyData> SynergyData;
  int32_t OwnerHashId = INJECTABLE_SKILL_OWNER_HASH_ID;  // the character whose skill has the synergy
  int32_t TriggersCharactersCount = 0;
  Engine::OrderedMap<std::string, int32_t> TriggerTagsCount;            // how many triggers have each tag
  std::set<int32_t> EnemyTriggerCharacterIds, TeamTriggerCharacterIds;  // who triggers the synergy
  std::vector<int32_t> TargetCharacterIds;                              // who benefits from it, by slot

  void AddTriggerCharacter(const SynergyCharacter& character, const std::vector<std::string>& tags);
  bool IsTriggerEmpty() const { return TriggersCharactersCount == 0; }
  bool IsTriggerCharacter(int32_t characterHashId) const {
    return EnemyTriggerCharacterIds.contains(characterHashId) || TeamTriggerCharacterIds.contains(characterHashId);
  }
  int32_t Value() const;         // how much each target gets
  std::string ToString() const;  // several lines, for logs
};

}  // namespace Quib
