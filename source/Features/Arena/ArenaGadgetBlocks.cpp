// Characters that defend in a tournament, or have spent themselves there, keep their gadgets until it ends.

#include "protocol/player_gadgets.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

void ArenaTournamentBattleInfo::UnblockGadgets() const {
  using enum Client::TEBlockedReason;
  const auto gadgets = The<GadgetService>();
  if (!gadgets) return;
  gadgets->UnblockAllToons(ARENA_DEFENDERS, PoolId);
  gadgets->UnblockAllToons(ARENA_EXHAUSTED_ATTACKERS, PoolId);
}

void ArenaTournamentService::BlockAllGadgets() {
  for (const Tournament& tournament : GetAllTournaments()) BlockGadgets(tournament, ETournamentUpdateType::State);
}

void ArenaTournamentService::BlockGadgets(const Tournament& tournament, ETournamentUpdateType) {
  using enum Client::TEBlockedReason;
  if (!tournament->BattleInfo) return;
  const std::string& pool = tournament->BattleInfo->PoolId;
  switch (GetState(*tournament)) {
    case ETournamentState::Claimable:
    case ETournamentState::Claimed:
    case ETournamentState::ClaimNotElegible:
    case ETournamentState::Ended:
      return tournament->BattleInfo->UnblockGadgets();
    default:
      break;
  }
  if (tournament->HasLeaderboard()) {
    for (const auto& competitor : tournament->Leaderboard->Competitors()) {
      if (!competitor->IsCurrentPlayer()) continue;
      for (const Arena::Character& defender : competitor->Defenders) {
        _gadgetService->BlockToons({defender.Id}, ARENA_DEFENDERS, pool);
      }
    }
  }
  if (tournament->ExhaustAttackers) {
    _gadgetService->BlockToons(tournament->BattleInfo->UsedAttackers, ARENA_EXHAUSTED_ATTACKERS, pool);
  }
}

}  // namespace Quib
