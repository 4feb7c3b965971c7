#pragma once

#include "source/Game/Services/IBattleLog.h"

namespace Quib {

// The attacks on the player's banks.
class BattleLogFacade : public Engine::Object {
 public:
  using DefenseLog = IBattleLog::DefenseLog;

  const std::vector<DefenseLog>& GetCachedDefenseLogs() const;
  bool HasCompetitivePlayDefenseLog() const { return !GetCachedDefenseLogs().empty(); }
  Engine::Event<>& OnDefenseLogsRead() const;  // the server has sent them
  void ClaimDefenderReward(const DefenseLog& competitivePlayDefenseLog, Engine::Callback<void()> failed = {});
};

}  // namespace Quib
