#include "source/Features/Arena/Log/ArenaBattleLogItemContext.h"

#include "source/Features/Arena/ArenaTournamentInfo.h"

namespace Quib {

ArenaBattleLogItemContext::ArenaBattleLogItemContext(const std::shared_ptr<ArenaTournamentInfo>& tournament,
                                                     const ArenaTournamentBattleDetail& battle, bool playerIsAttacker)
    : PlayerIsAttacker(playerIsAttacker), Tournament(tournament), BattleDetail(battle) {
  if (!tournament->Leaderboard) return;
  Attacker = tournament->Leaderboard->GetCompetitorById(battle.AttackerId);
  Defender = tournament->Leaderboard->GetCompetitorById(battle.DefenderId);
}

}  // namespace Quib
