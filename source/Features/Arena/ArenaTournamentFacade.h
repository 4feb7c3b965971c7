#pragma once

#include "engine/core/Error.h"

namespace Quib {

class ArenaTournamentInfo;

// How far a tournament is for the player.
ENUM(ETournamentState, Preview = 0, StartElegible = 1, BattlesReady = 2, WaitingForBattleReady = 3,
     StartNotElegible = 4, Claimable = 5, Claimed = 6, BattlesDone = 7, ClaimNotElegible = 8, Ended = 9, Unknown = 10);

// The arena's tournaments.
class ArenaTournamentFacade : public Engine::Object {
 public:
  virtual ETournamentState GetState(const ArenaTournamentInfo& /*tournament*/) const {
    Engine::NotBuilt("ArenaTournamentFacade::GetState");
  }
  // Pools in which others have attacked the player since he looked at their log. The device remembers them.
  virtual bool HasBattleLogChanged(const std::string& /*poolId*/) const {
    Engine::NotBuilt("ArenaTournamentFacade::HasBattleLogChanged");
  }
  virtual void AddHasBattleLogChanged(const std::string& /*poolId*/) {
    Engine::NotBuilt("ArenaTournamentFacade::AddHasBattleLogChanged");
  }
  virtual void RemoveHasBattleLogChanged(const std::string& /*poolId*/) {
    Engine::NotBuilt("ArenaTournamentFacade::RemoveHasBattleLogChanged");
  }
  void HandleSetArenaAttackersError() {  // back to the choice of a team
    Engine::NotBuilt("ArenaTournamentFacade::HandleSetArenaAttackersError");
  }

 protected:
  ArenaTournamentFacade() = default;
};

}  // namespace Quib
