#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
class PlayerItemCompetitivePlayDefenseLog;

// The battles that others have fought against the player's defence, and what he has earned by them.
class IBattleLog : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using ClaimRewardCallback =
      Engine::Callback<void(const std::shared_ptr<PlayerItemCompetitivePlayDefenseLog>& claimedLog)>;

  virtual void ClaimDefenderReward(const std::shared_ptr<PlayerItemCompetitivePlayDefenseLog>& defenseLog,
                                   ClaimRewardCallback claimed) = 0;
  virtual void UpdateDefenseLogs(Engine::Callback<void()> finished) = 0;
  virtual void LogBattle(const std::shared_ptr<Battle::BattleInstance>& endedBattle, bool sendAnalytics,
                         const std::string& battleId) = 0;
};

// A message: the player has got what a defence had earned.
struct BattleLogClaimedMessage {};

}  // namespace Quib
