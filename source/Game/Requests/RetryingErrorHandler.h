#pragma once

#include "client/QuibPlatformFacade.h"
#include "client/Request.h"
#include "engine/core/Routine.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Game/Requests/TransportErrorHandlers.h"

namespace Quib {

// The base of the handlers that resend failed requests.
class RetryingErrorHandler : public Engine::Object, public Client::IErrorHandler, protected BaseServiceErrorHandler {
 public:
  EFailure Kind = EFailure::None;  // the kind of failure that it handles
  bool CanHandle(const Client::ErrorResponse& error) const final { return KindOf(error) == Kind; }

 protected:
  using SharedRequest = std::shared_ptr<Client::Request>;
  using RequestQueue = Client::QuibPlatformFacade::RequestQueue;

  // Holds back all other requests while it exists. Releases them even if its routine is stopped.
  struct Suspension {
    Suspension() { Client::QuibPlatformFacade::Instance().Suspend(); }
    Suspension(const Suspension&) = delete;
    Suspension& operator=(const Suspension&) = delete;
    ~Suspension();
  };

  static bool IsLogin(const Client::Request& request);  // also true for other calls that need no login
  static std::string SentHeader(const Client::Request& request, const std::string& name);  // "" if it has none
  static void SendAgain(const SharedRequest& request, RequestQueue queue = RequestQueue::High);
  static Engine::Routine SendAgainOnceConnected(SharedRequest request);  // if offline, asks the player for a network
  // Reports a refusal that no retry can fix to the caller. But a call that decides a battle is treated as unanswered,
  // and resent until its minute is over.
  static void HandBack(const Client::ErrorResponse& error, Client::Request& request);
  // Reports the failure to the caller without a message to the player, who already knows of it or must not be disturbed
  // in a battle.
  static void TellCaller(const Client::ErrorResponse& error, const Client::Request& request);
  static bool IsErrorShown();  // true while a popup or a page shows an error
};

}  // namespace Quib
