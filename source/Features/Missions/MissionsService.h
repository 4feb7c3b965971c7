#pragma once

#include <deque>

#include "engine/core/Routine.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TMissionsAssignToonsResponse;
struct TMissionsClaimRewardsResponse;
struct TMissionsEvaluateResponse;
struct TMissionsQuickClaimRewardsResponse;
}  // namespace Client
class IdleMission;

// The missions in which characters collect rewards on their own. Times are the server's, in milliseconds.
class MissionsService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Done = Engine::Callback<void()>;
  using Evaluated = Engine::Callback<void(const std::shared_ptr<IdleMission>&)>;
  void Initialize() override { Status = EStatus::Ready; }

  Engine::Event<> OnEvaluateCallback;

  // Requests the state of the mission after all that the player has done by then. Calls that are made meanwhile share
  // one response. Without `failed` the request is retried until it succeeds.
  virtual void RequestEvaluate(Evaluated evaluated, Done failed);

  // ---- The player's actions, sent one after the other
  // When one fails, all later ones fail with it; then the player's items and the mission are loaded again, because only
  // the server knows their state.

  void RequestAssignToons(const std::string& eventKey, int64_t assignTimestamp,
                          const std::map<int32_t, std::string>& characterIds,
                          ResponseListener<Client::TMissionsAssignToonsResponse> assigned, Done failed);
  void RequestMissionClaim(const std::string& eventKey, int64_t claimTimestamp,
                           ResponseListener<Client::TMissionsClaimRewardsResponse> claimed, Done failed);
  void RequestQuickClaim(const std::string& eventKey, int64_t claimTimestamp,
                         ResponseListener<Client::TMissionsQuickClaimRewardsResponse> claimed, Done failed);

 private:
  struct Caller {
    Evaluated Evaluated;
    Done Failed;
    bool HasSeenFailure = false;  // the player has seen an error already, and isn't shown another one
  };
  struct Action {
    Done Send, Failed;
  };
  void Evaluate();
  void ApplyEvaluation(const Client::TMissionsEvaluateResponse& response);
  void HandleFailedEvaluation(const Client::ErrorResponse& error);
  void RetryIn(float seconds);
  template <class TCall, class T>
  void QueueAction(T request, ResponseListener<typename TCall::Response> done, Done failed);
  void SendNextAction();
  void HandleFailedAction();

  std::vector<Caller> _callers;
  bool _isEvaluating = false;
  bool _isOutdated = false;  // the player has done something since the request was sent, so its response is out of date
  std::deque<Action> _actions;  // the first one has been sent
  Engine::RoutineHandle _nextEvaluation;
  std::shared_ptr<IdleMission> _currentIdleMission;
};

}  // namespace Quib
