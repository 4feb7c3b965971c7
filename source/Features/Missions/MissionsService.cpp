#include "source/Features/Missions/MissionsService.h"

#include "framework/Frames/EventProxy.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/mission_requests.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/Prediction/IdleMissionPredictionService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<MissionsService> _entry(49);

// ---- Requesting the mission

void MissionsService::RequestEvaluate(Evaluated evaluated, Done failed) {
  _callers.push_back({std::move(evaluated), std::move(failed)});
  Evaluate();
}

// Waits for the responses to all of the player's actions, because each action changes the mission.
void MissionsService::Evaluate() {
  if (_isEvaluating || _callers.empty() || !_actions.empty()) return;
  _isEvaluating = true;
  _isOutdated = false;
  Call<EvaluateMissions>(TMissionsEvaluateRequest(), {.Priority = RequestQueue::High},
                         Engine::Bind<&MissionsService::ApplyEvaluation>(this),
                         Engine::Bind<&MissionsService::HandleFailedEvaluation>(this));
}

void MissionsService::ApplyEvaluation(const TMissionsEvaluateResponse& response) {
  _isEvaluating = false;
  if (_isOutdated) return Evaluate();
  if (!response.Config.IsSet() || !response.PlayerIdleState.IsSet()) {  // there is no event
    const bool isPlayerWaiting = std::ranges::any_of(_callers, [](const Caller& one) { return bool(one.Failed); });
    if (isPlayerWaiting) MissionsHelper::ShowNoEventMessage();
    return RetryIn(60);
  }
  const std::vector<Caller> callers = std::exchange(_callers, {});
  if (_currentIdleMission) {
    _currentIdleMission->Update(response);
  } else {
    _currentIdleMission = std::make_shared<IdleMission>(response, *this);
  }
  for (const Caller& caller : callers) caller.Evaluated(_currentIdleMission);
  _currentIdleMission->OnMissionUpdated.Raise();
  OnEvaluateCallback.Raise();
}

void MissionsService::HandleFailedEvaluation(const ErrorResponse& error) {
  _isEvaluating = false;
  const bool isFirstFailure = !std::ranges::all_of(_callers, &Caller::HasSeenFailure);
  RetryIn(5);
  if (isFirstFailure) NotifyFailure(EServiceErrorGroup::Missions, error);
}

void MissionsService::RetryIn(float seconds) {
  for (Caller& caller : std::exchange(_callers, {})) {
    if (caller.Failed) {
      caller.Failed();
    } else {
      _callers.push_back({std::move(caller.Evaluated), {}, true});
    }
  }
  Morvent::EventProxy::StopCoroutine(_nextEvaluation);
  _nextEvaluation =
      Morvent::EventProxy::InvokeLater(Engine::RealSeconds(seconds), Engine::Bind<&MissionsService::Evaluate>(this));
}

// ---- The player's actions

template <class TCall, class T>
void MissionsService::QueueAction(T request, ResponseListener<typename TCall::Response> done, Done failed) {
  request.PredictionVersion = Prediction::PredictionVersionUtils::GetVersion();
  const auto handleReply = [this,
                            done = std::move(done)](const TypedParsedServiceResponse<typename TCall::Response>& reply) {
    if (!reply.ServiceResponse()) return HandleFailedAction();
    const Engine::Callback<void()> next = Engine::Bind<&MissionsService::SendNextAction>(this);
    const Engine::Finally sendNext([next] { next(); });
    done(reply);
  };
  const auto send = [this, request = std::move(request), handleReply] {
    Call<TCall>(request, {.Group = EServiceErrorGroup::Missions, .AfterLostResponse = CallRules::FailThenReload},
                Engine::Bind(this, handleReply), Engine::Bind<&MissionsService::HandleFailedAction>(this));
  };
  _isOutdated = true;
  _actions.push_back({Engine::Bind(this, send), std::move(failed)});
  if (_actions.size() == 1) _actions.front().Send();
}

void MissionsService::SendNextAction() {
  _actions.pop_front();
  _actions.empty() ? Evaluate() : _actions.front().Send();
}

// The predictions are undone before anything is loaded: undoing them afterwards would change what the server has sent.
void MissionsService::HandleFailedAction() {
  for (const Action& action : std::exchange(_actions, {})) action.Failed();
  _parent.Get<InventoryService>()->UpdatePlayerModels(Engine::Bind(this, [this] {
    _callers.push_back({.Evaluated = {}, .Failed = {}, .HasSeenFailure = true});
    Evaluate();
  }));
}

void MissionsService::RequestAssignToons(const std::string& eventKey, int64_t assignTimestamp,
                                         const std::map<int32_t, std::string>& characterIds,
                                         ResponseListener<TMissionsAssignToonsResponse> assigned, Done failed) {
  TMissionsAssignToonsRequest request;
  request.EventKey = eventKey;
  request.CharacterIds = characterIds;
  request.ClientGeneratedCurrentTime = assignTimestamp;
  QueueAction<AssignToons>(std::move(request), std::move(assigned), std::move(failed));
}

void MissionsService::RequestMissionClaim(const std::string& eventKey, int64_t claimTimestamp,
                                          ResponseListener<TMissionsClaimRewardsResponse> claimed, Done failed) {
  TMissionsClaimRewardsRequest request;
  request.EventKey = eventKey;
  request.ClientGeneratedCurrentTime = claimTimestamp;
  QueueAction<ClaimRewards>(std::move(request), std::move(claimed), std::move(failed));
}

void MissionsService::RequestQuickClaim(const std::string& eventKey, int64_t claimTimestamp,
                                        ResponseListener<TMissionsQuickClaimRewardsResponse> claimed, Done failed) {
  TMissionsQuickClaimRewardsRequest request;
  request.EventKey = eventKey;
  request.ClientQuickClaimTime = claimTimestamp;
  QueueAction<QuickClaimRewards>(std::move(request), std::move(claimed), std::move(failed));
}

}  // namespace Quib
