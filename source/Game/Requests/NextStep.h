#pragma once

#include <cstdint>

namespace Quib {

namespace Client {
class Request;
struct ErrorResponse;
}  // namespace Client

// Why a call has failed, and when a retry may help.
enum class EFailure {
  None,               // any other reason: never
  Configured,         // refused, and the error mapping asks for a retry: after a pause, or when the player taps "Retry"
  ListModels,         // as Configured; the server has a newer catalogue, but not on all its machines yet
  DataModel,          // the catalogue is outdated: after an update
  Login,              // the login is no longer accepted: after a new login
  Network,            // the response can't be read: after a second, or once there is a network
  Timeout,            // no response, or an error within the server (5xx): after a pause
  ConfigVersion,      // the server's machines don't have the same configuration yet: after a pause
  FilterRestriction,  // the server could not determine the player's possible opponents: after a pause
  Maintenance,        // the server is under maintenance: when the player taps "Retry"
};
EFailure KindOf(const Client::ErrorResponse& error);

// Not for Login, DataModel and Maintenance, whose retries wait for something else.
struct RetryLimits {
  int32_t MaxRetry = 3;     // how often a call is resent
  int32_t MaxWaitTime = 0;  // the longest pause before that, in seconds; 0: no limit
};
RetryLimits LimitsOf(EFailure failure);

// What happens next with a failed call. Not for a call that is sent once and that the server may have processed: its
// caller is notified at once.
enum class ENextStep {
  Retry,              // waits until a retry may help, then resends the call
  GiveUp,             // no retry has helped: tells the player in a popup, then the caller
  Fail,               // tells the caller, and the player as the call's rules say
  FailQuietly,        // tells only the caller
  AskOtherService,    // finds out whether only this service is down. If so: Fail. If not: NextStep(…, true)
  CountAsUnanswered,  // continues as if the server had not responded: NextStep(EFailure::Timeout, …)
};
// isConnectionLost: the server's other services don't respond either.
ENextStep NextStep(EFailure failure, const Client::Request& request, bool isConnectionLost = false);

bool IsLogin(const Client::Request& request);  // also true for other calls that need no login

}  // namespace Quib
