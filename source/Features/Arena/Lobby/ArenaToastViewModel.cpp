#include "source/Features/Arena/Lobby/ArenaToastViewModel.h"

#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaToastViewModel, ViewModel, Tournaments);

void ArenaToastViewModel::OnShow() {
  ViewModel::OnShow();
  The<ArenaTournamentFacade>()->OnTournamentListChanged().Add(
      Engine::Bind<&ArenaToastViewModel::UpdateTournamentsList>(this));
  UpdateTournamentsList();
}

void ArenaToastViewModel::OnHide() {
  ViewModel::OnHide();
  The<ArenaTournamentFacade>()->OnTournamentListChanged().Remove(
      Engine::Bind<&ArenaToastViewModel::UpdateTournamentsList>(this));
}

void ArenaToastViewModel::UpdateTournamentsList() {
  static constexpr size_t toastNumbers = 2;
  auto tournaments = The<ArenaTournamentFacade>()->GetAllTournaments();
  std::ranges::stable_sort(tournaments, ArenaTournamentToastComparer());
  std::erase_if(tournaments, [](const auto& tournament) { return !tournament->IsSubscribed(); });
  tournaments.resize(std::min(tournaments.size(), toastNumbers));
  Tournaments = std::move(tournaments);
}

}  // namespace Quib
