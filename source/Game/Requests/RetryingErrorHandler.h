#pragma once

#include "client/QuibPlatformFacade.h"
#include "client/Request.h"
#include "engine/core/Routine.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Game/Requests/TransportErrorHandlers.h"

namespace Quib {

// What the handlers share that send failed requests again.
class RetryingErrorHandler : public Engine::Object, public Client::IErrorHandler, protected BaseServiceErrorHandler {
 public:
  EFailure Kind = EFailure::None;  // what it takes care of
  bool CanHandle(const Client::ErrorResponse& error) const final { return KindOf(error) == Kind; }

 protected:
  using SharedRequest = std::shared_ptr<Client::Request>;
  using RequestQueue = Client::QuibPlatformFacade::RequestQueue;

  // Holds all requests back while it lives, also when its routine is stopped.
  struct Suspension {
    Suspension() { Client::QuibPlatformFacade::Instance().Suspend(); }
    Suspension(const Suspension&) = delete;
    Suspension& operator=(const Suspension&) = delete;
    ~Suspension();
  };

  static bool IsLogin(const Client::Request& request);  // or another call that needs no login
  static std::string SentHeader(const Client::Request& request, const std::string& name);  // "": it was sent without
  static void SendAgain(const SharedRequest& request, RequestQueue queue = RequestQueue::High);
  static Engine::Routine SendAgainOnceConnected(SharedRequest request);  // asks the player for a network first
  // Nothing helps against the refusal: its sender hears of it. But a call that decides a battle counts as unanswered,
  // and is sent again until its minute is over.
  static void HandBack(const Client::ErrorResponse& error, Client::Request& request);
  // Its sender hears of it, but doesn't tell the player: he knows it already, or it would disturb his battle.
  static void TellCaller(const Client::ErrorResponse& error, const Client::Request& request);
  static bool IsErrorShown();  // a popup or page tells of an error
};

}  // namespace Quib
