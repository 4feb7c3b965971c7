// Characters who defend in a tournament, or can no longer attack in it, must keep their gadgets until it ends.

#include "protocol/player_gadgets.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Gadgets/GadgetService.h"

namespace Quib {

void ArenaTournamentService::BlockAllGadgets() {
  for (const Tournament& tournament : GetAllTournaments()) BlockGadgets(tournament, ETournamentUpdateType::State);
}

void ArenaTournamentService::BlockGadgets(const Tournament& tournament, ETournamentUpdateType) {
  using enum Client::TEBlockedReason;
  const std::string pool = tournament->BattleInfo ? tournament->BattleInfo->PoolId : "";
  switch (GetState(*tournament)) {
    case ETournamentState::Claimable:
    case ETournamentState::Claimed:
    case ETournamentState::ClaimNotElegible:
    case ETournamentState::Ended:
      return UnblockGadgets(pool);
    default:
      break;
  }
  if (!tournament->BattleInfo) return;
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

void ArenaTournamentService::UnblockGadgets(const std::string& poolId) {
  _gadgetService->UnblockAllToons(Client::TEBlockedReason::ARENA_DEFENDERS, poolId);
  _gadgetService->UnblockAllToons(Client::TEBlockedReason::ARENA_EXHAUSTED_ATTACKERS, poolId);
}

}  // namespace Quib
