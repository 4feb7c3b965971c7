#pragma once

#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

class ArenaTournamentInfo;

struct SetAttackerArenaTeamSelectionContext : SetAttackerTeamSelectionContext {
  std::shared_ptr<ArenaTournamentInfo> TournamentInfo;
  std::string Description() const override;
  std::optional<ECharacterSelectionState> SelectionStateOf(const CharacterDataInfo& character) const override;
};
struct SetDefendersArenaTeamSelectionContext : SetDefendersTeamSelectionContext {
  std::shared_ptr<ArenaTournamentInfo> Tournament;
  std::optional<ECharacterSelectionState> SelectionStateOf(const CharacterDataInfo&) const override {
    return ECharacterSelectionState::Available;
  }
};

// Fills in what the selections of attackers and of defenders share.
void DescribeTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament, TeamSelectionContext& context);

}  // namespace Quib
