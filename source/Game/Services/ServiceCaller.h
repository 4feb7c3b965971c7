#pragma once

#include <source_location>

#include "source/Game/Services/CallRules.h"

namespace Quib {

namespace Client {
class BattleFinish;
struct TBattleParameters;
}  // namespace Client
class ClientServices;
struct BaseServiceError;

// The base of everything that calls the game's server.
class ServiceCaller : public Engine::Object {
 public:
  explicit ServiceCaller(ClientServices& parent) : _parent(parent) {}
  void NotifyCriticalError(const BaseServiceError& error);  // tells the player in the way that suits the kind of error

 protected:
  // Asks the server: Call<Client::BuyCrate>(record, {.Group = EServiceErrorGroup::Crate},
  //                                         Engine::Bind<&CrateService::TakeCrate>(this));
  // The listeners are not called once this object is gone.
  template <class TCall, std::derived_from<Client::TBase> T>
  void Call(T record, const CallRules& rules = {}, AnswerListener<typename TCall::Answer> done = {},
            FailureListener failed = {}, std::source_location caller = std::source_location::current()) {
    Send<TCall>(std::make_shared<const T>(std::move(record)), rules, std::move(done), std::move(failed), caller);
  }
  template <class TCall>  // sends no record
  void Call(const CallRules& rules = {}, AnswerListener<typename TCall::Answer> done = {}, FailureListener failed = {},
            std::source_location caller = std::source_location::current()) {
    Send<TCall>(std::shared_ptr<const typename TCall::Sent>(), rules, std::move(done), std::move(failed), caller);
  }
  template <class TCall>  // one whose path says what is asked: Call(std::make_shared<Client::ListModels>(version, …))
  void Call(std::shared_ptr<TCall> call, const CallRules& rules = {}, AnswerListener<typename TCall::Answer> done = {},
            FailureListener failed = {}, std::source_location caller = std::source_location::current()) {
    Listen(*call, rules, std::move(done));
    Send(std::move(call), nullptr, rules, std::move(failed), caller);
  }

  ClientServices& _parent;

 private:
  template <class TCall, class T>
  void Send(std::shared_ptr<const T> record, const CallRules& rules, AnswerListener<typename TCall::Answer> done,
            FailureListener failed, std::source_location caller) {
    auto call = MakeCall<TCall>(record);
    Listen(*call, rules, std::move(done));
    Send(std::move(call), std::move(record), rules, std::move(failed), caller);
  }
  template <class TCall>
  void Listen(TCall& call, const CallRules& rules, AnswerListener<typename TCall::Answer> done) {
    call.ParsedServiceResponseCallback = Engine::Bind(
        this,
        [this, rules, done = std::move(done)](const Client::TypedParsedServiceResponse<typename TCall::Answer>& reply) {
          // A battle's start and end may be sent again, but they change as much as what is paid for.
          const bool isOfBattle = std::same_as<typename TCall::Answer, Client::TBattleParameters> ||
                                  std::same_as<TCall, Client::BattleFinish>;
          const bool hasChanged = rules.SendsOnce || isOfBattle;
          if (reply.IsLost && hasChanged) TellOfLostChanges();
          if (rules.TakesChanges) PassOnChanges(reply);
          done(reply);
        });
  }
  void Send(std::shared_ptr<Client::Request> call, std::shared_ptr<const Client::TBase> record, const CallRules& rules,
            FailureListener failed, std::source_location caller);
  void PassOnChanges(const Client::ParsedServiceResponse& reply);
  void TellOfLostChanges();
};

}  // namespace Quib
