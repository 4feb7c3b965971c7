#pragma once

#include <memory>

#include "source/Features/Arena/ArenaTournamentBattleInfo.h"

namespace Quib {

class ArenaTournamentInfo;
class TournamentCompetitorInfo;

// A battle of a tournament's log.
struct ArenaBattleLogItemContext {
  bool PlayerIsAttacker = false;
  std::shared_ptr<ArenaTournamentInfo> Tournament;
  ArenaTournamentBattleDetail BattleDetail;
  std::shared_ptr<TournamentCompetitorInfo> Attacker, Defender;  // none: nobody knows him any more
};

}  // namespace Quib
