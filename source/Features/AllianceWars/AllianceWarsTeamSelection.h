#pragma once

#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

class WarNodeConfig;

struct AllianceWarsSetAttackerContext : SetAttackerTeamSelectionContext {
  std::vector<std::pair<std::string, int32_t>> CharactersIdAndLostHp;
  std::optional<ECharacterSelectionState> SelectionStateOf(const CharacterDataInfo& character) const override;
  std::optional<HealthBarState> HealthBarOf(const GICharacterAttributeData& fighter, bool isDefender) const override;
};
struct AllianceWarsSetDefendersContext : SetDefendersTeamSelectionContext {
  std::shared_ptr<WarNodeConfig> NodeConfig;
  bool IsEditingTeam = false;  // the player changes a node's existing team, which is in `TeamToLoad`
  std::optional<ECharacterSelectionState> SelectionStateOf(const CharacterDataInfo& character) const override;
};

}  // namespace Quib
