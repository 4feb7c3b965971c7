#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TMissionsAssignToonsResponse;
struct TMissionsClaimRewardsResponse;
struct TMissionsEvaluateResponse;
struct TMissionsQuickClaimRewardsResponse;
}  // namespace Client
class IdleMission;

// The missions on which characters go by themselves. Times are the server's, in milliseconds.
class MissionsService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Done = Engine::Callback<void()>;
  using Evaluated = Engine::Callback<void(const std::shared_ptr<IdleMission>&)>;
  void Initialize() override { Status = EStatus::Ready; }

  Engine::Event<> OnEvaluateCallback;

  virtual void RequestEvaluate(Evaluated evaluated, Done failed);  // all callers that ask meanwhile get the same answer
  void RequestAssignToons(const std::string& eventKey, int64_t assignTimestamp,
                          const std::map<int32_t, std::string>& characterIds,
                          AnswerListener<Client::TMissionsAssignToonsResponse> assigned, Done failed);
  void RequestMissionClaim(const std::string& eventKey, int64_t claimTimestamp,
                           AnswerListener<Client::TMissionsClaimRewardsResponse> claimed, Done failed);
  void RequestQuickClaim(const std::string& eventKey, int64_t claimTimestamp,
                         AnswerListener<Client::TMissionsQuickClaimRewardsResponse> claimed, Done failed);

 private:
  struct Caller {
    Evaluated Told;
    Done Failed;
  };
  void TakeEvaluation(const Client::TMissionsEvaluateResponse& answer);
  void TellFailure();

  std::vector<Caller> _callers;  // of the evaluation that is on its way
  std::shared_ptr<IdleMission> _currentIdleMission;
};

}  // namespace Quib
