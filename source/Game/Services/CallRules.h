#pragma once

#include <memory>
#include <optional>

#include "client/PrioritizationQueue.h"
#include "client/Request.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

using RequestQueue = Client::PrioritizationQueue::RequestQueue;

// How a service's call goes out, and what becomes of its reply.
struct CallRules {
  EServiceErrorGroup Group = EServiceErrorGroup::Unknown;  // Unknown: only the caller hears of a failure
  RequestQueue Priority = RequestQueue::Default;
  bool TakesChanges = true;     // what the call has changed goes to the inventory before the caller gets the answer
  bool ReportsFirst = false;    // the player is told of a failure before the caller
  bool TellsOnce = false;       // for what the game asks again and again: told anew only after an answer has come
  bool IsUnrestricted = false;  // waits for no other call
  bool SendsOnce = false;       // never sent again if the server may have acted already
  // For calls that pay or claim: sent once, and after a failure what the player has is read anew; without an answer
  // before the caller hears of it.
  bool Pays = false;
  bool ChangesNothing = false;  // of a call that is sent once: whatever became of it, the player has the same
  // How the server refuses a repetition if it has acted already, and only its answer was lost: no failure to tell.
  std::optional<Client::TECustomErrorType> DoneBy;
  // For a question that nobody repeats, though the player misses something without its answer: after a failure it is
  // asked again each minute. He and the caller hear of the first failure alone, the caller of the answer, too.
  bool AsksAgain = false;
  // It ends a battle, or goes on with one that was broken off. Without it the player has won in vain, or can't go on:
  // so it is sent again for a minute, however often it fails. Then he is told of a lost line; a new start leads back to
  // battles in the arena and in wars.
  bool DecidesBattle = false;
  bool StartNeedsIt = false;  // no game can do without the answer: a start waits for it rather than begin anew

  bool IsSentOnce() const { return SendsOnce || Pays; }
};

// Listens for the answer to a call. Its operation takes the answer, the whole reply with all that the call has changed,
// or nothing.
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
        told(answer ? *answer : TR());  // a server that has nothing to say leaves the record out
      };
    }
  }
};

// Listens for the failure of a call. Its operation takes the error, or nothing.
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

// Makes a call of that endpoint, without listeners. `record` may be null.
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
