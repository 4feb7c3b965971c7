#include "source/Features/Arena/Lobby/ArenaTournamentCompetitorCentralizerComponent.h"

#include "source/Features/Arena/Lobby/ArenaTournamentLobbyCompetitorViewModel.h"

namespace Quib {

DESCRIBE(ArenaTournamentCompetitorCentralizerComponent, ScrollRectItemCentralizer);

bool ArenaTournamentCompetitorCentralizerComponent::Evaluate(const ArenaTournamentLobbyCompetitorViewModel& row) const {
  return row.IsHighlighted();
}

}  // namespace Quib
