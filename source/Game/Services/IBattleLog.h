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

  std::vector<DefenseLog> DefenseLogList;  // as last sent by the server
  Engine::Event<> OnDefenseLogsRead;
  virtual void UpdateDefenseLogs(Engine::Callback<void()> finished) = 0;  // called only after a successful request
  // After a failure the player may try again; the list is reloaded then.
  virtual void ClaimDefenderReward(const DefenseLog& defenseLog, ClaimRewardCallback claimed,
                                   Engine::Callback<void()> failed) = 0;
  std::string CurrentEndingBattleID;  // the last battle whose end was sent to the server
  // For a battle whose result differs between the server and the game. Replays the battle, and sends its log to the
  // server.
  virtual void LogBattle(const std::shared_ptr<Battle::BattleInstance>& endedBattle, bool sendAnalytics,
                         const std::string& battleId) = 0;
};

// A message: the player has claimed the reward of a defence.
struct BattleLogClaimedMessage {};

}  // namespace Quib
