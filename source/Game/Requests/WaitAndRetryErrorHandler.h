#pragma once

#include <unordered_map>

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Game/Requests/RetryingErrorHandler.h"

namespace Quib {

// Sends a failed request again after a while, each time a longer one, until it gives up.
class WaitAndRetryErrorHandler : public RetryingErrorHandler {
 public:
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override;
  virtual void Reset();  // the player has closed the popup: waits begin short again

 protected:
  virtual int32_t MaxRetry() const = 0;
  virtual bool IsInVain(const Client::Request& request) const;
  virtual int32_t MaxWaitTime() const { return 0; }                       // seconds; 0: none
  virtual void SendErrorMessage(const Client::ErrorResponse& error) = 0;  // given up: tells the player
  virtual Engine::Routine WaitAndRetry(SharedRequest request);
  void GiveUp(const Client::ErrorResponse& error, const Client::Request& request);  // tells the player and the caller

 private:
  struct Retry {
    FibonacciBackoff Backoff;
    Engine::RoutineHandle Running;
  };
  std::unordered_map<Engine::Ref<Client::Request>, Retry> _retries;
};

// Tells the player of a bad connection, once for all requests that are given up until the message is closed.
class ConnectionRetryErrorHandler : public WaitAndRetryErrorHandler {
 public:
  void Reset() override;

 protected:
  void SendErrorMessage(const Client::ErrorResponse& error) override;

 private:
  bool _isMessageSent = false;
};

}  // namespace Quib
