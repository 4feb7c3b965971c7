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

// What happens next with a failed call. Doesn't apply to a call that is sent once and may have been processed: it goes
// back to its caller.
enum class ENextStep {
  Retry,              // waits until a retry may help, then resends it
  GiveUp,             // tells the player in a popup, then the caller
  Fail,               // tells the caller, and the player as the call's rules say
  FailQuietly,        // tells only the caller
  AskOtherService,    // Fail, if the server's other services respond. Otherwise decides again: the connection is lost
  CountAsUnanswered,  // decides again, as if there had been no response
};
ENextStep NextStep(EFailure failure, const Client::Request& request, bool isConnectionLost = false);

bool IsLogin(const Client::Request& request);  // also true for other calls that need no login

// How often a call is resent, and the longest pause before that in seconds, 0: no limit.
struct RetryLimits {
  int32_t MaxRetry, MaxWaitTime;
};
RetryLimits LimitsOf(EFailure failure);

}  // namespace Quib
