#pragma once

#include "source/Features/BattleModes/RetryBattleData.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TBattleParameters;
}

// A battle that was broken off: whether there is one, and whether the player goes on with it.
class RetryBattleService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }
  using Started = Engine::Callback<void(const Client::TBattleParameters&)>;

  void Evaluate(Engine::Callback<void(const RetryBattleData&)> found, FailureListener failed = {});
  // Declined, it counts as lost.
  void ConfirmRetryBattle(const std::string& battleId, bool retryBattle, Started started = {},
                          FailureListener failed = {});
};

}  // namespace Quib
