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
  using DefenseLog = std::shared_ptr<PlayerItemCompetitivePlayDefenseLog>;
  using ClaimRewardCallback = Engine::Callback<void(const DefenseLog& claimedLog)>;

  std::vector<DefenseLog> DefenseLogList;  // as the server told them last
  Engine::Event<> OnDefenseLogsRead;
  virtual void UpdateDefenseLogs(Engine::Callback<void()> finished) = 0;  // not called when it is too early to ask anew
  // Whoever has failed may try again; the list is read anew then.
  virtual void ClaimDefenderReward(const DefenseLog& defenseLog, ClaimRewardCallback claimed,
                                   Engine::Callback<void()> failed) = 0;
  // The server has come to another end: it gets the log of this battle, played once more.
  virtual void LogBattle(const std::shared_ptr<Battle::BattleInstance>& endedBattle, bool sendAnalytics,
                         const std::string& battleId) = 0;
};

// A message: the player has got what a defence had earned.
struct BattleLogClaimedMessage {};

}  // namespace Quib
