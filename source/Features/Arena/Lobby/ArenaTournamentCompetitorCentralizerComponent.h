#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"

namespace Quib {

class ArenaTournamentLobbyCompetitorViewModel;

// Lets the ranking of a pool glide to the player's own row.
class ArenaTournamentCompetitorCentralizerComponent
    : public GenericScrollRectItemCentralizerComponent<ArenaTournamentLobbyCompetitorViewModel> {
  bool Evaluate(const ArenaTournamentLobbyCompetitorViewModel& row) const override;
  DESCRIBED(ArenaTournamentCompetitorCentralizerComponent)
};

}  // namespace Quib
