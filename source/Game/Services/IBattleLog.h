#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
class PlayerItemCompetitivePlayDefenseLog;

// The battles that others have fought against the player's defence, the rewards that it has earned, and battles that
// the server doubts.
class IBattleLog : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using DefenseLog = std::shared_ptr<PlayerItemCompetitivePlayDefenseLog>;
  using ClaimRewardCallback = Engine::Callback<void(const DefenseLog& claimedLog)>;

  std::vector<DefenseLog> DefenseLogList;  // as the server told them last
  Engine::Event<> OnDefenseLogsRead;
  virtual void UpdateDefenseLogs(Engine::Callback<void()> finished) = 0;  // not called when it is too early to ask anew
  // After a failure the player may try again; the list is read anew then.
  virtual void ClaimDefenderReward(const DefenseLog& defenseLog, ClaimRewardCallback claimed,
                                   Engine::Callback<void()> failed) = 0;
  std::string CurrentEndingBattleID;  // the last battle whose end was sent to the server
  // The server's result differs from the game's: sends the server the log of this battle, which is played once more.
  virtual void LogBattle(const std::shared_ptr<Battle::BattleInstance>& endedBattle, bool sendAnalytics,
                         const std::string& battleId) = 0;
};

// A message: the player has got what a defence had earned.
struct BattleLogClaimedMessage {};

}  // namespace Quib
