#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Game/Services/IBattleLog.h"

namespace Quib {

namespace Client {
struct TPlayerDefenseLogList;
}

class BattleLogOnline : public IBattleLog {
 public:
  using IBattleLog::IBattleLog;
  void Initialize() override;
  void AfterInitialize() override;

  void UpdateDefenseLogs(Engine::Callback<void()> finished) override;
  void ClaimDefenderReward(const DefenseLog& defenseLog, ClaimRewardCallback claimed,
                           Engine::Callback<void()> failed) override;
  void LogBattle(const std::shared_ptr<Battle::BattleInstance>& endedBattle, bool sendAnalytics,
                 const std::string& battleId) override;

 private:
  void ApplyLogs(const Client::TPlayerDefenseLogList& response);
  Engine::Routine SimulateAndLogBattle(std::shared_ptr<Battle::BattleInstance> battle, bool sendAnalytics,
                                       std::string battleId);

  std::optional<double> _lastBattleLogRequest;  // seconds of real time
  PendingCalls _requests, _rewardsBeingClaimed;
  std::string _idOfLastBattleLog;
};

}  // namespace Quib
