#pragma once

#include <memory>
#include <set>

#include "engine/core/Any.h"
#include "engine/core/Error.h"
#include "source/Game/BattleData/SynergyData.h"

namespace Quib {

// A synergy of a character on the stage, and who of the others brings it about.
struct SynergyModel {
  std::shared_ptr<const Quib::SynergyData> SynergyData;
  Engine::OrderedMap<std::string, int32_t> TriggerTagsCount;  // how many bring each tag
  std::set<std::string> EnemyTriggerCharacterIds, TeamTriggerCharacterIds;

  bool IsTriggerEmpty() const {
    return TriggerTagsCount.empty() && EnemyTriggerCharacterIds.empty() && TeamTriggerCharacterIds.empty();
  }
};

// What the characters of a battle or of a team that is being chosen do for each other.
class SynergyManager : public Engine::Object {
 public:
  using Synergies = std::vector<std::shared_ptr<SynergyModel>>;
  virtual const Synergies& GetReceivedSynergies(const std::string& /*characterId*/) const {  // of the catalogue
    Engine::NotBuilt("SynergyManager::GetReceivedSynergies");
  }

 protected:
  SynergyManager() = default;
};

}  // namespace Quib
