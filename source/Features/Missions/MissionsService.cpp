#include "source/Features/Missions/MissionsService.h"

#include "protocol/endpoints/engagement.h"
#include "protocol/mission_requests.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<MissionsService> _entry(49);
static constexpr CallRules _rules{.Group = EServiceErrorGroup::Missions};
static constexpr CallRules _claim{.Group = EServiceErrorGroup::Missions, .SendsOnce = true};
static const char* const _predictionLibraryVersion = "1.1.0.0";  // of the rules by which the game foresees rewards

// ---- What the mission is

void MissionsService::RequestEvaluate(Evaluated evaluated, Done failed) {
  _callers.push_back({std::move(evaluated), std::move(failed)});
  if (_callers.size() > 1) return;
  Call<EvaluateMissions>(
      TMissionsEvaluateRequest(), {.Group = EServiceErrorGroup::Missions, .Priority = RequestQueue::High},
      Engine::Bind<&MissionsService::TakeEvaluation>(this), Engine::Bind<&MissionsService::TellFailure>(this));
}

void MissionsService::TellFailure() {
  for (const Caller& caller : std::exchange(_callers, {})) caller.Failed();
}

void MissionsService::TakeEvaluation(const TMissionsEvaluateResponse& answer) {
  if (!answer.Config.IsSet() || !answer.PlayerIdleState.IsSet()) return TellFailure();
  const std::vector<Caller> callers = std::exchange(_callers, {});
  if (_currentIdleMission) {
    _currentIdleMission->Update(answer);
  } else {
    _currentIdleMission = std::make_shared<IdleMission>(answer, *this);
  }
  for (const Caller& caller : callers) caller.Told(_currentIdleMission);
  OnEvaluateCallback.Raise();
}

// ---- What the player does

void MissionsService::RequestAssignToons(const std::string& eventKey, int64_t assignTimestamp,
                                         const std::map<int32_t, std::string>& characterIds,
                                         AnswerListener<TMissionsAssignToonsResponse> assigned, Done failed) {
  TMissionsAssignToonsRequest request;
  request.EventKey = eventKey;
  request.CharacterIds = characterIds;
  request.ClientGeneratedCurrentTime = assignTimestamp;
  request.PredictionVersion = _predictionLibraryVersion;
  Call<AssignToons>(request, _rules, std::move(assigned), std::move(failed));
}

void MissionsService::RequestMissionClaim(const std::string& eventKey, int64_t claimTimestamp,
                                          AnswerListener<TMissionsClaimRewardsResponse> claimed, Done failed) {
  TMissionsClaimRewardsRequest request;
  request.EventKey = eventKey;
  request.ClientGeneratedCurrentTime = claimTimestamp;
  request.PredictionVersion = _predictionLibraryVersion;
  Call<ClaimRewards>(request, _claim, std::move(claimed),
                     _parent.Get<InventoryService>()->AfterReadingAnew(std::move(failed)));
}

void MissionsService::RequestQuickClaim(const std::string& eventKey, int64_t claimTimestamp,
                                        AnswerListener<TMissionsQuickClaimRewardsResponse> claimed, Done failed) {
  TMissionsQuickClaimRewardsRequest request;
  request.EventKey = eventKey;
  request.ClientQuickClaimTime = claimTimestamp;
  request.PredictionVersion = _predictionLibraryVersion;
  Call<QuickClaimRewards>(request, _claim, std::move(claimed),
                          _parent.Get<InventoryService>()->AfterReadingAnew(std::move(failed)));
}

}  // namespace Quib
