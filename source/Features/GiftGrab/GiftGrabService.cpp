#include "source/Features/GiftGrab/GiftGrabService.h"

#include "protocol/endpoints/engagement.h"
#include "protocol/gift_grab.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const ClientServices::Entry<GiftGrabService> _entry(9);

// ---- Rules for sending requests

static CallRules MakeRules(EServiceErrorGroup group, bool isUnrestricted) {
  return {.Group = group,
          .Priority = isUnrestricted ? RequestQueue::Immediate : RequestQueue::Default,
          .ShouldReportFirst = true,
          .IsUnrestricted = isUnrestricted};
}
static constexpr CallRules _rulesWithReload{
    .Group = EServiceErrorGroup::GiftGrab, .ShouldReportFirst = true, .AfterLostResponse = CallRules::ReloadThenFail};

static FailureListener MakeFailureListener(GiftGrabService::Failed failed) {
  return [failed = std::move(failed)](const Client::ErrorResponse& error) {
    const auto serviceError =
        ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::GiftGrab, &error, nullptr);
    failed(dynamic_cast<const ServerError*>(serviceError.get()));
  };
}

// ---- The rules, and the player's progress

void GiftGrabService::RequestConfig(Engine::Callback<void(const std::shared_ptr<GiftGrabConfig>&)> callback,
                                    Done failed, bool isUnrestricted) {
  if (The<QuibStateManager>()->IsInVadovState()) return failed();
  const auto handleResponse = [callback = std::move(callback)](const Client::TGiftGrabConfigResponse& response) {
    callback(std::make_shared<GiftGrabConfig>(response));
  };
  Call<Client::GetGiftGrabConfig>(Client::TGiftGrabConfigRequest(),
                                  MakeRules(EServiceErrorGroup::GiftGrab, isUnrestricted), handleResponse,
                                  std::move(failed));
}

void GiftGrabService::RequestEvaluate(StatusListener callback, Failed failed, bool isUnrestricted) {
  Evaluate(std::move(callback), std::move(failed), MakeRules(EServiceErrorGroup::Unknown, isUnrestricted));
}
void GiftGrabService::RequestEvaluateOnce(StatusListener callback, Failed failed) {
  CallRules rules = MakeRules(EServiceErrorGroup::Unknown, false);
  rules.AfterLostResponse = CallRules::Fail;
  Evaluate(std::move(callback), std::move(failed), rules);
}

void GiftGrabService::Evaluate(StatusListener callback, Failed failed, CallRules rules) {
  const auto handleResponse = [callback = std::move(callback)](const Client::TGiftGrabEvaluateResponse& response) {
    callback(std::make_shared<GiftGrabStatus>(response));
  };
  rules.ShouldApplyChanges = false;
  Call<Client::EvaluateGiftGrab>(Client::TGiftGrabEvaluateRequest(), rules, handleResponse,
                                 MakeFailureListener(std::move(failed)));
}

// ---- A run

void GiftGrabService::RequestEnter(StatusListener entered, int64_t nextResetTime, Failed failed) {
  const auto handleResponse = [entered = std::move(entered),
                               nextResetTime](const Client::TGiftGrabEnterResponse& response) {
    entered(std::make_shared<GiftGrabStatus>(response, nextResetTime));
  };
  Call<Client::EnterGiftGrab>(Client::TGiftGrabEnterRequest(), _rulesWithReload, handleResponse,
                              MakeFailureListener(std::move(failed)));
}

void GiftGrabService::RequestHitCard(int32_t cardPosition, const std::string& instanceId,
                                     Engine::Callback<void(const GiftGrabHit&)> hit, Failed failed) {
  Client::TGiftGrabHitRequest request;
  request.CardPosition = cardPosition;
  request.InstanceId = instanceId;
  const auto handleResponse = [hit = std::move(hit)](const Client::TGiftGrabHitResponse& response) {
    hit(GiftGrabHit(response));
  };
  constexpr CallRules rules{.Group = EServiceErrorGroup::GiftGrab,
                            .ShouldApplyChanges = false,  // the player gets the gifts only at the end of the run
                            .ShouldReportFirst = true,
                            .AfterLostResponse = CallRules::FailThenReload};
  Call<Client::HitGiftGrab>(request, rules, handleResponse, MakeFailureListener(std::move(failed)));
}

void GiftGrabService::RequestExit(const std::string& instanceId, Engine::Callback<void(const Drops&)> ended,
                                  Failed failed) {
  Client::TGiftGrabExitRequest request;
  request.InstanceId = instanceId;
  const auto handleResponse = [ended = std::move(ended)](const Client::TGiftGrabExitResponse& response) {
    ended(response.ItemDrops);
  };
  Call<Client::ExitGiftGrab>(request, _rulesWithReload, handleResponse, MakeFailureListener(std::move(failed)));
}

void GiftGrabService::RequestRecoverFromBust(const std::string& instanceId, Done recovered, Failed failed) {
  Client::TGiftGrabRecoverRequest request;
  request.InstanceId = instanceId;
  Call<Client::RecoverGiftGrab>(request, _rulesWithReload, std::move(recovered),
                                MakeFailureListener(std::move(failed)));
}

}  // namespace Quib
