#pragma once

#include <map>
#include <set>
#include <source_location>
#include <string>

#include "engine/core/Routine.h"
#include "source/Game/Services/CallListeners.h"

namespace Quib {

class ClientServices;
struct BaseServiceError;

// The base of everything that calls the game's server.
class ServiceCaller : public Engine::Object {
 public:
  explicit ServiceCaller(ClientServices& parent) : _parent(parent) {}
  void NotifyCriticalError(const BaseServiceError& error);  // tells the player in the way that suits the kind of error

 protected:
  // Sends a call: Call<Client::BuyCrate>(record, {.Group = EServiceErrorGroup::Crate},
  //                                      Engine::Bind<&CrateService::TakeCrate>(this));
  // The callbacks aren't called after this object is destroyed.
  template <class TCall, std::derived_from<Client::TBase> T>
  void Call(T record, const CallRules& rules = {}, ResponseListener<typename TCall::Response> done = {},
            FailureListener failed = {}, std::source_location caller = std::source_location::current()) {
    Send<TCall>(std::make_shared<const T>(std::move(record)), rules, std::move(done), std::move(failed), caller);
  }
  template <class TCall>  // sends no record
  void Call(const CallRules& rules = {}, ResponseListener<typename TCall::Response> done = {},
            FailureListener failed = {}, std::source_location caller = std::source_location::current()) {
    Send<TCall>(std::shared_ptr<const typename TCall::SentRecord>(), rules, std::move(done), std::move(failed), caller);
  }
  // For a call whose path contains the arguments: Call(std::make_shared<Client::ListModels>(version, …)).
  template <class... Named, class TCall>
    requires(sizeof...(Named) == 0)  // otherwise the {} in Call<TCall>({}, rules) would be taken for a null call
  void Call(std::shared_ptr<TCall> call, const CallRules& rules = {},
            ResponseListener<typename TCall::Response> done = {}, FailureListener failed = {},
            std::source_location caller = std::source_location::current()) {
    Listen(*call, rules, std::move(done));
    Send(std::move(call), nullptr, rules, std::move(failed), caller);
  }

  // Shows the error of a failed call, unless it was shown already. For calls whose rules name no group.
  void NotifyFailure(EServiceErrorGroup group, const Client::ErrorResponse& error,
                     std::source_location caller = std::source_location::current());

  ClientServices& _parent;

 private:
  template <class TCall, class T>
  void Send(std::shared_ptr<const T> record, const CallRules& rules, ResponseListener<typename TCall::Response> done,
            FailureListener failed, std::source_location caller) {
    auto call = MakeCall<TCall>(record);
    Listen(*call, rules, std::move(done));
    Send(std::move(call), std::move(record), rules, std::move(failed), caller);
  }
  template <class TCall>
  void Listen(TCall& call, const CallRules& rules, ResponseListener<typename TCall::Response> done) {
    call.ParsedServiceResponseCallback =
        Engine::Bind(this, [this, &call, rules, done = std::move(done)](
                               const Client::TypedParsedServiceResponse<typename TCall::Response>& reply) {
          if (reply.IsBodyMissing && (rules.IsSentOnce() || IsOfBattle(call))) NotifyChangesLost();
          // A response without a record only says that the call has succeeded.
          constexpr bool hasRecord = !std::same_as<typename TCall::Response, Client::TBase>;
          if (reply.IsBodyMissing && rules.IsSentOnce() && hasRecord)
            return call.OnErrorCallback({0, nullptr, reply.Context});
          HandleResponse(call);
          if (rules.ShouldApplyChanges) PassOnChanges(reply);
          done(reply);
        });
  }
  void Send(std::shared_ptr<Client::Request> call, std::shared_ptr<const Client::TBase> record, const CallRules& rules,
            FailureListener failed, std::source_location caller);
  // True for calls that start or end a battle. They may be resent, but they change as much as a call that pays.
  static bool IsOfBattle(const Client::Request& call);
  void PassOnChanges(const Client::ParsedServiceResponse& reply);
  void NotifyChangesLost();
  void HandleResponse(const Client::Request& call);
  void RetryLater(Client::Request& request);

  std::map<std::string, std::set<int32_t>> _reportedFailures;  // by path: which failures were reported; 0: no response
  std::map<std::string, Engine::RoutineHandle> _nextRetries;   // by path: the next attempt of RetryLater
};

}  // namespace Quib
