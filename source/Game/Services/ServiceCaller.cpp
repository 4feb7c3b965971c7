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

// A battle is paid for at its start and rewarded at its end.
bool ServiceCaller::IsOfBattle(const Client::Request& call) {
  return dynamic_cast<const Client::TypedRequest<Client::TBattleParameters>*>(&call) ||
         dynamic_cast<const Client::BattleFinish*>(&call);
}

void ServiceCaller::PassOnChanges(const Client::ParsedServiceResponse& reply) { _parent.PassOnChanges(reply); }
void ServiceCaller::TellOfLostChanges() { _parent.ChangesLost.Raise(); }

void ServiceCaller::HandleAnswer(const Client::Request& call) {
  _toldFailures.erase(call.GetPath());
  if (const auto next = _nextQuestions.extract(call.GetPath())) Morvent::EventProxy::StopCoroutine(next.mapped());
}

// Uses the queue that no other call waits for, and sends the call once each time, because a call that is retried and
// fails ends in a message to the player.
void ServiceCaller::AskAgain(Client::Request& question) {
  question.Rules.SendsOnce = question.Rules.ChangesNothing = true;
  question.ErrorCallback = Engine::Bind(this, [this, &question](const Client::ErrorResponse&) { AskAgain(question); });
  const auto ask = [call = question.shared_from_this()] {
    Client::QuibPlatformFacade::Instance().MakeRequest(call, RequestQueue::Low);
  };
  Engine::RoutineHandle& next = _nextQuestions[question.GetPath()];
  Morvent::EventProxy::StopCoroutine(next);  // the caller may have sent the same call again
  next = Morvent::EventProxy::InvokeLater(Engine::Seconds(60), Engine::Bind(this, ask));
}

void ServiceCaller::Send(std::shared_ptr<Client::Request> call, std::shared_ptr<const Client::TBase> record,
                         const CallRules& rules, FailureListener failed, std::source_location caller) {
  if (rules.Pays) failed = _parent.Get<InventoryService>()->AfterReadingAnew(std::move(failed));
  call->Rules = rules;
  call->ErrorCallback = Engine::Bind(this, [this, &call = *call, record = std::move(record), failed = std::move(failed),
                                            caller](Client::ErrorResponse error) {
    const CallRules& rules = call.Rules;
    if (rules.IsSentOnce() && error.MayBeDone()) {
      error.Code = ServiceErrorFactory::LostAnswer;
      error.customError = nullptr;  // otherwise the caller would take it for a refusal
    }
    error.PlayerKnows |= rules.DoneBy && ServiceErrorFactory::IsDone(error, *rules.DoneBy);
    // The server may have processed the call nevertheless.
    if (IsOfBattle(call) && (!error.IsRefusal() || error.MayBeDone())) TellOfLostChanges();
    auto report = [&] {
      if (rules.Group == EServiceErrorGroup::Unknown || error.PlayerKnows) return;
      const int32_t reason = error.IsRefusal() ? int32_t(Client::TECustomErrorType(error.customError->Type)) : 0;
      const bool isNews = _toldFailures[call.GetPath()].insert(reason).second;
      if ((rules.TellsOnce || rules.AsksAgain) && !isNews) return;
      NotifyCriticalError(*ServiceErrorFactory::GetServiceErrorByContext(rules.Group, &error, record.get(), caller));
    };
    if (rules.ReportsFirst) report();
    failed(error);
    if (!rules.ReportsFirst) report();
    if (rules.AsksAgain) AskAgain(call);
  });
  auto& server = Client::QuibPlatformFacade::Instance();
  if (rules.IsUnrestricted) {
    MakeRequestUnrestricted(server, call, rules.Priority);
  } else {
    server.MakeRequest(call, rules.Priority);
  }
}

}  // namespace Quib
