#pragma once

#include "source/Features/BattleModes/RetryBattleData.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TBattleParameters;
}

// The server's calls for an interrupted battle: whether there is one, and whether the player resumes it.
class RetryBattleService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }
  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;

  void Evaluate(Engine::Callback<void(const RetryBattleData&)> found, FailureListener failed = {});
  // If the player declines, the battle counts as lost.
  void ConfirmRetryBattle(const std::optional<std::string>& battleId, bool retryBattle, Started started = {},
                          FailureListener failed = {});
};

}  // namespace Quib
