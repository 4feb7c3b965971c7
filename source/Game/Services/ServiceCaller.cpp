#include "source/Game/Services/ServiceCaller.h"

#include "framework/Frames/EventProxy.h"
#include "protocol/battle_parameters.h"
#include "protocol/endpoints/battle.h"
#include "protocol/envelope.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/QuibPlatformExtensions.h"

namespace Quib {

void ServiceCaller::NotifyCriticalError(const BaseServiceError& error) { _parent.CriticalError(*this, error); }
void ServiceCaller::NotifyFailure(EServiceErrorGroup group, const Client::ErrorResponse& error,
                                  std::source_location caller) {
  if (error.IsShownToPlayer) return;
  NotifyCriticalError(*ServiceErrorFactory::GetServiceErrorByContext(group, &error, nullptr, caller));
}

// A battle is paid for at its start and rewarded at its end.
bool ServiceCaller::IsOfBattle(const Client::Request& call) {
  return dynamic_cast<const Client::TypedRequest<Client::TBattleParameters>*>(&call) ||
         dynamic_cast<const Client::BattleFinish*>(&call);
}

void ServiceCaller::PassOnChanges(const Client::ParsedServiceResponse& reply) { _parent.PassOnChanges(reply); }
void ServiceCaller::NotifyChangesLost() { _parent.ChangesLost.Raise(); }

void ServiceCaller::HandleResponse(const Client::Request& call) {
  _reportedFailures.erase(call.GetPath());
  if (const auto next = _nextRetries.extract(call.GetPath())) Morvent::EventProxy::StopCoroutine(next.mapped());
}

// Uses the queue that no other call waits for, and sends the call once each time, because a call that is retried and
// fails ends in a message to the player.
void ServiceCaller::RetryLater(Client::Request& request) {
  request.Rules.AfterLostResponse = CallRules::Fail;
  request.ErrorCallback = Engine::Bind(this, [this, &request](const Client::ErrorResponse&) { RetryLater(request); });
  const auto resend = [call = request.shared_from_this()] {
    Client::QuibPlatformFacade::Instance().MakeRequest(call, RequestQueue::Low);
  };
  Engine::RoutineHandle& next = _nextRetries[request.GetPath()];
  Morvent::EventProxy::StopCoroutine(next);  // the caller may have sent the same call again
  next = Morvent::EventProxy::InvokeLater(Engine::Seconds(60), Engine::Bind(this, resend));
}

void ServiceCaller::Send(std::shared_ptr<Client::Request> call, std::shared_ptr<const Client::TBase> record,
                         const CallRules& rules, FailureListener failed, std::source_location caller) {
  if (rules.AfterLostResponse == CallRules::ReloadThenFail)
    failed = _parent.Get<InventoryService>()->MakeFailureAfterReload(std::move(failed));
  call->Rules = rules;
  call->ErrorCallback = Engine::Bind(this, [this, &call = *call, record = std::move(record), failed = std::move(failed),
                                            caller](Client::ErrorResponse error) {
    const CallRules& rules = call.Rules;
    if (rules.IsSentOnce() && error.MayHaveBeenExecuted()) {
      error.Code = ServiceErrorFactory::LostResponse;
      error.customError = nullptr;  // otherwise the caller would take it for a refusal
    }
    error.IsShownToPlayer |= rules.AlreadyDoneError && ServiceErrorFactory::IsDone(error, *rules.AlreadyDoneError);
    // The server may have processed the call nevertheless.
    if (IsOfBattle(call) && (!error.IsRefusal() || error.MayHaveBeenExecuted())) NotifyChangesLost();
    auto report = [&] {
      if (rules.Group == EServiceErrorGroup::Unknown || error.IsShownToPlayer) return;
      const int32_t reason = error.IsRefusal() ? int32_t(Client::TECustomErrorType(error.customError->Type)) : 0;
      const bool isNew = _reportedFailures[call.GetPath()].insert(reason).second;
      if ((rules.ShouldReportOnce || rules.ShouldRetryEachMinute) && !isNew) return;
      NotifyCriticalError(*ServiceErrorFactory::GetServiceErrorByContext(rules.Group, &error, record.get(), caller));
    };
    if (rules.ShouldReportFirst) report();
    failed(error);
    if (!rules.ShouldReportFirst) report();
    if (rules.ShouldRetryEachMinute) RetryLater(call);
  });
  auto& server = Client::QuibPlatformFacade::Instance();
  if (rules.IsUnrestricted) {
    MakeRequestUnrestricted(server, call, rules.Priority);
  } else {
    server.MakeRequest(call, rules.Priority);
  }
}

}  // namespace Quib
