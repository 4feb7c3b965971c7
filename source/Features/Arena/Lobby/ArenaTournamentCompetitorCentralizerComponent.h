#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"

namespace Quib {

class ArenaTournamentLobbyCompetitorViewModel;

// Scrolls the ranking of a pool to the player's own row.
class ArenaTournamentCompetitorCentralizerComponent
    : public GenericScrollRectItemCentralizerComponent<ArenaTournamentLobbyCompetitorViewModel> {
  bool Evaluate(const ArenaTournamentLobbyCompetitorViewModel& row) const override;
  DESCRIBED(ArenaTournamentCompetitorCentralizerComponent)
};

}  // namespace Quib
