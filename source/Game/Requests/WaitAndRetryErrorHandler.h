#pragma once

#include <unordered_map>

#include "client/QuibPlatformFacade.h"
#include "client/Request.h"
#include "engine/core/Routine.h"
#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Game/Requests/NextStep.h"

namespace Quib {

// Does what NextStep says about a failed request. The base of all handlers: each handles one kind of failure, and may
// override what it waits for before a retry, and which error is shown if no retry has helped.
class WaitAndRetryErrorHandler : public Engine::Object,
                                 public Client::IErrorHandler,
                                 protected BaseServiceErrorHandler {
 public:
  EFailure Kind = EFailure::None;  // the kind of failure that it handles
  bool CanHandle(const Client::ErrorResponse& error) const final { return KindOf(error) == Kind; }
  void Handle(const Client::ErrorResponse& error, Client::Request& request) final;
  virtual void Reset();  // called when the player has closed the popup: the pauses start short again

 protected:
  using SharedRequest = std::shared_ptr<Client::Request>;
  using RequestQueue = Client::RequestQueue;

  virtual void Retry(const Client::ErrorResponse& error, Client::Request& request);  // starts WaitAndRetry
  virtual Engine::Routine WaitAndRetry(SharedRequest request);  // waits for a pause, which grows with each attempt
  // Tells the player of a lost connection: once for all requests that fail until the message is closed.
  virtual void SendErrorMessage(const Client::ErrorResponse& error);

  // Holds back all other requests while it exists. Releases them even if its routine is stopped.
  struct Suspension {
    Suspension() { Client::QuibPlatformFacade::Instance().Suspend(); }
    Suspension(const Suspension&) = delete;
    Suspension& operator=(const Suspension&) = delete;
    ~Suspension();
  };

  static std::string SentHeader(const Client::Request& request, const std::string& name);  // "" if it has none
  static void Resend(const SharedRequest& request, RequestQueue queue = RequestQueue::High);
  static Engine::Routine ResendWhenConnected(SharedRequest request);  // if offline, shows a popup first
  // For a refused call that decides a battle: resends it until its minute is over.
  static void CountAsUnanswered(const Client::ErrorResponse& error, Client::Request& request);
  static void FailQuietly(const Client::ErrorResponse& error, const Client::Request& request);
  static bool IsErrorShown();  // true while a popup or a page shows an error

 private:
  void CarryOut(ENextStep step, const Client::ErrorResponse& error, Client::Request& request);
  void GiveUp(const Client::ErrorResponse& error, const Client::Request& request);
  Engine::Routine AskOtherService(Client::ErrorResponse error, SharedRequest request);

  struct Attempts {
    FibonacciBackoff Backoff;
    Engine::RoutineHandle Next;
  };
  std::unordered_map<Engine::Ref<Client::Request>, Attempts> _attempts;
  bool _isMessageSent = false;
};

}  // namespace Quib
