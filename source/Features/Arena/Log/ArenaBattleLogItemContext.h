#pragma once

#include <memory>

#include "source/Features/Arena/ArenaTournamentBattleInfo.h"

namespace Quib {

class ArenaTournamentInfo;
class TournamentCompetitorInfo;

// A battle of a tournament's log.
struct ArenaBattleLogItemContext {
  ArenaBattleLogItemContext(const std::shared_ptr<ArenaTournamentInfo>& tournament,
                            const ArenaTournamentBattleDetail& battle, bool playerIsAttacker);

  bool PlayerIsAttacker = false;
  std::shared_ptr<ArenaTournamentInfo> Tournament;
  ArenaTournamentBattleDetail BattleDetail;
  std::shared_ptr<TournamentCompetitorInfo> Attacker, Defender;  // null if unknown
};

}  // namespace Quib
