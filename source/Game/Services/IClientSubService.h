#pragma once

#include <source_location>

#include "framework/Locator/IDisposable.h"
#include "source/Game/Services/CallRules.h"

namespace Quib {

class ClientServices;
struct BaseServiceError;

// How far a service has come. A failed one has reported why, and the start ends there.
ENUM(EStatus, Uninitialized = 0, Requesting = 1, Initializing = 2, Ready = 3, Error = 4);

// A feature's calls to the server. The registry makes it, asks it to initialise itself and waits until it is ready.
class IClientSubService : public Engine::Object, public Morvent::IDisposable {
 public:
  explicit IClientSubService(ClientServices& parent) : _parent(parent) {}

  EStatus Status = EStatus::Uninitialized;  // the service's own to set
  bool AnalyticsInitComplete = false, AnalyticsInitSuccess = false;

  virtual void Initialize() = 0;     // may send its first calls
  virtual void AfterInitialize() {}  // all services are ready
  void Dispose() override { Status = EStatus::Uninitialized; }
  void NotifyCriticalError(const BaseServiceError& error);  // tells the player, as the kind of error wants it

 protected:
  // Asks the server: Call<Client::BuyCrate>(record, {.Group = EServiceErrorGroup::Crate},
  //                                         Engine::Bind<&CrateService::TakeCrate>(this));
  // Nobody hears of a reply once the service is gone.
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

  ClientServices& _parent;

 private:
  template <class TCall, class T>
  void Send(std::shared_ptr<const T> record, const CallRules& rules, AnswerListener<typename TCall::Answer> done,
            FailureListener failed, std::source_location caller) {
    auto call = MakeCall<TCall>(record);
    call->ParsedServiceResponseCallback =
        Engine::Bind(this, [this, takesChanges = rules.TakesChanges, done = std::move(done)](
                               const Client::TypedParsedServiceResponse<typename TCall::Answer>& reply) {
          if (takesChanges) PassOnChanges(reply);
          done(reply);
        });
    Send(std::move(call), std::move(record), rules, std::move(failed), caller);
  }
  void Send(std::shared_ptr<Client::Request> call, std::shared_ptr<const Client::TBase> record, const CallRules& rules,
            FailureListener failed, std::source_location caller);
  void PassOnChanges(const Client::ParsedServiceResponse& reply);
};

}  // namespace Quib
