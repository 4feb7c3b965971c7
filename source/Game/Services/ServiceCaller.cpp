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

// Nobody waits behind it, and each time it is sent once: a question that is tried again ends in a message.
void ServiceCaller::AskAgain(Client::Request& question) {
  question.SendsOnce = question.ChangesNothing = true;
  question.ErrorCallback = Engine::Bind(this, [this, &question](const Client::ErrorResponse&) { AskAgain(question); });
  const auto ask = [call = question.shared_from_this()] {
    Client::QuibPlatformFacade::Instance().MakeRequest(call, RequestQueue::Low);
  };
  Engine::RoutineHandle& next = _nextQuestions[question.GetPath()];
  Morvent::EventProxy::StopCoroutine(next);  // the caller has asked meanwhile, too
  next = Morvent::EventProxy::InvokeLater(Engine::Seconds(60), Engine::Bind(this, ask));
}

void ServiceCaller::Send(std::shared_ptr<Client::Request> call, std::shared_ptr<const Client::TBase> record,
                         const CallRules& rules, FailureListener failed, std::source_location caller) {
  if (rules.Pays) failed = _parent.Get<InventoryService>()->AfterReadingAnew(std::move(failed));
  call->SendsOnce = rules.IsSentOnce();
  call->ChangesNothing = rules.ChangesNothing;
  call->DecidesBattle = rules.DecidesBattle;
  call->StartNeedsIt = rules.StartNeedsIt;
  call->ErrorCallback = Engine::Bind(this, [this, &call = *call, record = std::move(record), rules,
                                            failed = std::move(failed), caller](Client::ErrorResponse error) {
    if (rules.IsSentOnce() && error.MayBeDone()) {
      error.Code = ServiceErrorFactory::LostAnswer;
      error.customError = nullptr;  // else the caller would believe that he has been refused
    }
    error.PlayerKnows |= rules.DoneBy && ServiceErrorFactory::IsDone(error, *rules.DoneBy);
    // The server may have acted all the same.
    if (IsOfBattle(call) && (!error.customError || error.MayBeDone())) TellOfLostChanges();
    auto report = [&] {
      if (rules.Group == EServiceErrorGroup::Unknown || error.PlayerKnows) return;
      const int32_t reason = error.customError ? int32_t(Client::TECustomErrorType(error.customError->Type)) : 0;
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
