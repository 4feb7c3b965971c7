#include "source/Features/GiftGrab/GiftGrabService.h"

#include "protocol/endpoints/engagement.h"
#include "protocol/gift_grab.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

static const ClientServices::Entry<GiftGrabService> _entry(9);

// ---- Rules for sending requests

static CallRules Asks(EServiceErrorGroup group, bool isUnrestricted) {
  return {.Group = group,
          .Priority = isUnrestricted ? RequestQueue::Immediate : RequestQueue::Default,
          .ReportsFirst = true,
          .IsUnrestricted = isUnrestricted};
}
static constexpr CallRules _paying{.Group = EServiceErrorGroup::GiftGrab, .ReportsFirst = true, .Pays = true};

static FailureListener OfRefusal(GiftGrabService::Failed failed) {
  return [failed = std::move(failed)](const Client::ErrorResponse& error) {
    const auto told = ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::GiftGrab, &error, nullptr);
    failed(dynamic_cast<const ServerError*>(told.get()));
  };
}

// ---- The rules, and the player's progress

void GiftGrabService::RequestConfig(Engine::Callback<void(const std::shared_ptr<GiftGrabConfig>&)> known, Done failed,
                                    bool isUnrestricted) {
  if (The<QuibStateManager>()->IsInVadovState()) return failed();
  const auto take = [known = std::move(known)](const Client::TGiftGrabConfigResponse& answer) {
    known(std::make_shared<GiftGrabConfig>(answer));
  };
  Call<Client::GetGiftGrabConfig>(Client::TGiftGrabConfigRequest(), Asks(EServiceErrorGroup::GiftGrab, isUnrestricted),
                                  take, std::move(failed));
}

void GiftGrabService::RequestEvaluate(StatusListener known, Failed failed, bool isUnrestricted) {
  Evaluate(std::move(known), std::move(failed), Asks(EServiceErrorGroup::Unknown, isUnrestricted));
}
void GiftGrabService::RequestEvaluateOnce(StatusListener known, Failed failed) {
  CallRules rules = Asks(EServiceErrorGroup::Unknown, false);
  rules.SendsOnce = rules.ChangesNothing = true;
  Evaluate(std::move(known), std::move(failed), rules);
}

void GiftGrabService::Evaluate(StatusListener known, Failed failed, CallRules rules) {
  const auto take = [known = std::move(known)](const Client::TGiftGrabEvaluateResponse& answer) {
    known(std::make_shared<GiftGrabStatus>(answer));
  };
  rules.TakesChanges = false;
  Call<Client::EvaluateGiftGrab>(Client::TGiftGrabEvaluateRequest(), rules, take, OfRefusal(std::move(failed)));
}

// ---- A run

void GiftGrabService::RequestEnter(StatusListener entered, int64_t nextResetTime, Failed failed) {
  const auto take = [entered = std::move(entered), nextResetTime](const Client::TGiftGrabEnterResponse& answer) {
    entered(std::make_shared<GiftGrabStatus>(answer, nextResetTime));
  };
  Call<Client::EnterGiftGrab>(Client::TGiftGrabEnterRequest(), _paying, take, OfRefusal(std::move(failed)));
}

void GiftGrabService::RequestHitCard(int32_t cardPosition, const std::string& instanceId,
                                     Engine::Callback<void(const GiftGrabHit&)> hit, Failed failed) {
  Client::TGiftGrabHitRequest request;
  request.CardPosition = cardPosition;
  request.InstanceId = instanceId;
  const auto take = [hit = std::move(hit)](const Client::TGiftGrabHitResponse& answer) { hit(GiftGrabHit(answer)); };
  constexpr CallRules rules{.Group = EServiceErrorGroup::GiftGrab,
                            .TakesChanges = false,  // the player gets the gifts only at the end of the run
                            .ReportsFirst = true,
                            .SendsOnce = true};
  Call<Client::HitGiftGrab>(request, rules, take, OfRefusal(std::move(failed)));
}

void GiftGrabService::RequestExit(const std::string& instanceId, Engine::Callback<void(const Drops&)> ended,
                                  Failed failed) {
  Client::TGiftGrabExitRequest request;
  request.InstanceId = instanceId;
  const auto take = [ended = std::move(ended)](const Client::TGiftGrabExitResponse& answer) {
    ended(answer.ItemDrops);
  };
  Call<Client::ExitGiftGrab>(request, _paying, take, OfRefusal(std::move(failed)));
}

void GiftGrabService::RequestRecoverFromBust(const std::string& instanceId, Done recovered, Failed failed) {
  Client::TGiftGrabRecoverRequest request;
  request.InstanceId = instanceId;
  Call<Client::RecoverGiftGrab>(request, _paying, std::move(recovered), OfRefusal(std::move(failed)));
}

}  // namespace Quib
