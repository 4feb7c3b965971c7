#pragma once

#include <memory>
#include <set>

#include "source/Game/BattleData/SynergyData.h"

namespace Quib {

// What a synergy comes to for the characters who are staged. They are told by the hashes of their ids.
struct SynergyModel {
  static constexpr int32_t INJECTABLE_SKILL_OWNER_HASH_ID = -1;

  std::shared_ptr<const Quib::SynergyData> SynergyData;
  int32_t OwnerHashId = INJECTABLE_SKILL_OWNER_HASH_ID;  // whose skill carries it
  int32_t TriggersCharactersCount = 0;
  Engine::OrderedMap<std::string, int32_t> TriggerTagsCount;            // how many bring each tag
  std::set<int32_t> EnemyTriggerCharacterIds, TeamTriggerCharacterIds;  // who brings it about
  std::set<int32_t> TargetCharacterIds;                                 // who receives it

  void AddTriggerCharacter(const SynergyCharacter& character, const std::vector<std::string>& tags);
  bool IsTriggerEmpty() const { return TriggersCharactersCount == 0; }
  bool IsTriggerCharacter(int32_t characterHashId) const {
    return EnemyTriggerCharacterIds.contains(characterHashId) || TeamTriggerCharacterIds.contains(characterHashId);
  }
  int32_t Value() const;         // to each character who receives it
  std::string ToString() const;  // several lines, for logs
};

}  // namespace Quib
