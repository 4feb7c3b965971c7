#pragma once

#include <memory>
#include <optional>

#include "client/PrioritizationQueue.h"
#include "client/Request.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

using RequestQueue = Client::PrioritizationQueue::RequestQueue;

// How a service's call is sent, and what happens with its response or failure.
struct CallRules {
  EServiceErrorGroup Group = EServiceErrorGroup::Unknown;  // Unknown: only the caller is notified of a failure
  RequestQueue Priority = RequestQueue::Default;
  bool TakesChanges = true;     // changes in the response go to the inventory before the caller is notified
  bool ReportsFirst = false;    // the player is told of a failure before the caller
  bool TellsOnce = false;       // for repeated calls: the player is told of a failure once, until a response comes
  bool IsUnrestricted = false;  // doesn't wait for other calls
  bool SendsOnce = false;       // never resent if the server may have processed it already
  // For calls that pay or claim something. Such a call is sent once, and after a failure the player's items are
  // reloaded. If there was no response, the caller is notified only after the reload.
  bool Pays = false;
  bool ChangesNothing = false;  // for a call that is sent once: it can't change what the player has
  // The error with which the server refuses a retry if the first attempt has succeeded and only its response was lost.
  // The player isn't told of it.
  std::optional<Client::TECustomErrorType> DoneBy;
  // For a request that nothing else repeats, although the player needs the response. After a failure it is resent every
  // minute. The player and the caller are notified of the first failure only, and the caller also gets the response.
  bool AsksAgain = false;
  // For a call that ends a battle, or resumes an interrupted one. If it failed for good, a victory wouldn't count, or
  // the battle couldn't go on. So it is resent for a minute, however often it fails. After that the player is told of a
  // lost connection, and the game restarts; this leads back to battles in the arena and in wars.
  bool DecidesBattle = false;
  bool StartNeedsIt = false;  // the game can't start without the response, so it waits for it rather than restart

  bool IsSentOnce() const { return SendsOnce || Pays; }
};

// The callback for a call's response. It takes the response, the whole reply with all changes, or nothing.
template <class TR>
class AnswerListener : public Engine::Callback<void(const Client::TypedParsedServiceResponse<TR>&)> {
 public:
  using Reply = Client::TypedParsedServiceResponse<TR>;
  using Listener = Engine::Callback<void(const Reply&)>;

  AnswerListener() = default;
  template <class F>
    requires(!std::derived_from<F, Listener>)
  AnswerListener(F told) : Listener(OfReply(std::move(told))) {}

 private:
  template <class F>
  static Listener OfReply(F told) {
    if constexpr (std::convertible_to<F, Listener>) {
      return told;
    } else if constexpr (std::convertible_to<F, Engine::Callback<void()>>) {
      return [told = Engine::Callback<void()>(std::move(told))](const Reply&) { told(); };
    } else {
      return [told = Engine::Callback<void(const TR&)>(std::move(told))](const Reply& reply) {
        std::shared_ptr<const TR> answer = reply.ServiceResponse();
        told(answer ? *answer : TR());  // the server leaves out an empty record
      };
    }
  }
};

// The callback for a call's failure. It takes the error, or nothing.
class FailureListener : public Engine::Callback<void(const Client::ErrorResponse&)> {
 public:
  using Listener = Engine::Callback<void(const Client::ErrorResponse&)>;

  FailureListener() = default;
  template <class F>
    requires(!std::derived_from<F, Listener>)
  FailureListener(F told) : Listener(OfFailure(std::move(told))) {}

 private:
  template <class F>
  static Listener OfFailure(F told) {
    if constexpr (std::convertible_to<F, Listener>) {
      return told;
    } else {
      return [told = Engine::Callback<void()>(std::move(told))](const Client::ErrorResponse&) { told(); };
    }
  }
};

// Creates a call to that endpoint, without callbacks. `record` may be null.
template <class TCall, class T>
std::shared_ptr<TCall> MakeCall(std::shared_ptr<const T> record) {
  using Done = typename TCall::ResponseHandler;
  using Failed = typename TCall::ErrorHandler;
  using DoneWhole = typename TCall::ParsedServiceResponseHandler;
  if constexpr (std::constructible_from<TCall, std::shared_ptr<const T>, Done, Failed, DoneWhole>) {
    return std::make_shared<TCall>(std::move(record), Done(), Failed(), DoneWhole());
  } else if constexpr (std::constructible_from<TCall, std::shared_ptr<const T>, Done, Failed>) {
    return std::make_shared<TCall>(std::move(record), Done(), Failed());
  } else {
    return std::make_shared<TCall>(Done(), Failed(), DoneWhole());
  }
}

}  // namespace Quib
