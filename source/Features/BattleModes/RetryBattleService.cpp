#include "source/Features/BattleModes/RetryBattleService.h"

#include "protocol/battle_retry.h"
#include "protocol/endpoints/battle.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<RetryBattleService> _entry(50);

void RetryBattleService::Evaluate(Engine::Callback<void(const RetryBattleData&)> found, FailureListener failed) {
  auto handleResponse = [found = std::move(found)](const TEvaluateRetryBattleResponse& response) {
    found({.BattleState = ERetryBattleState(int32_t(response.BattleState)),
           .BattleType = response.BattleType,
           .BattleData = {response.BattleData.begin(), response.BattleData.end()}});
  };
  // The server expects a record in the request, though an empty one.
  Call<EvaluateRetryBattle>(TEvaluateRetryBattleResponse(), {.Priority = RequestQueue::Immediate},
                            std::move(handleResponse), std::move(failed));
}

void RetryBattleService::ConfirmRetryBattle(const std::optional<std::string>& battleId, bool retryBattle,
                                            Started started, FailureListener failed) {
  TRetryConfirmationRequest request;
  if (battleId) request.BattleId = *battleId;
  request.RetryBattle = retryBattle;
  auto handleResponse = [started = std::move(started)](const TRetryConfirmationResponse& response) {
    started(*response.BattleParameters);
  };
  Call<RetryBattleConfirmation>(request,
                                {.Group = EServiceErrorGroup::RetryBattle,
                                 .Priority = RequestQueue::Immediate,
                                 .ShouldReportFirst = true,
                                 .IsBattleCritical = retryBattle},
                                std::move(handleResponse), std::move(failed));
}

}  // namespace Quib
