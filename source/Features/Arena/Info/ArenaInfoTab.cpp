#include "source/Features/Arena/Info/ArenaInfoTab.h"

#include "source/Features/Arena/ArenaTournamentInfo.h"

namespace Quib {

DESCRIBE(ArenaInfoTab, TabElementViewModel);

void ArenaInfoTab::OnTabSelected(const Engine::Any& context) {
  if (const auto tournament = context.TryShare<ArenaTournamentInfo>()) ShowTournament(tournament);
}

}  // namespace Quib
