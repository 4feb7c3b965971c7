#pragma once

#include <unordered_map>

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Game/Requests/RetryingErrorHandler.h"

namespace Quib {

// Resends a failed request after a pause, which grows with each attempt, until it gives up.
class WaitAndRetryErrorHandler : public RetryingErrorHandler {
 public:
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override;
  virtual void Reset();  // called when the player has closed the popup: the pauses start short again

 protected:
  virtual int32_t MaxRetry() const = 0;
  virtual bool IsInVain(const Client::Request& request) const;
  virtual int32_t MaxWaitTime() const { return 0; }                       // seconds; 0: no limit
  virtual void SendErrorMessage(const Client::ErrorResponse& error) = 0;  // tells the player that it has given up
  virtual Engine::Routine WaitAndRetry(SharedRequest request);
  void GiveUp(const Client::ErrorResponse& error, const Client::Request& request);  // tells the player and the caller

 private:
  struct Retry {
    FibonacciBackoff Backoff;
    Engine::RoutineHandle Running;
  };
  std::unordered_map<Engine::Ref<Client::Request>, Retry> _retries;
};

// Shows one message about a bad connection for all requests that fail until the player closes it.
class ConnectionRetryErrorHandler : public WaitAndRetryErrorHandler {
 public:
  void Reset() override;

 protected:
  void SendErrorMessage(const Client::ErrorResponse& error) override;

 private:
  bool _isMessageSent = false;
};

}  // namespace Quib
