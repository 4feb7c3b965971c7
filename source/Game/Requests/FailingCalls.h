#pragma once

#include <deque>
#include <map>
#include <string>

#include "client/QuibPlatformFacade.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Remembers the calls that have failed since the server last answered them. Decides whether a call is worth retrying,
// and how long to wait for its response. If only some calls fail, one of the server's services is down.
class FailingCalls : public Engine::Object, public Morvent::Singleton<FailingCalls> {
 public:
  void Add(const Client::Request& request);
  void HandleRestart();
  // True if more retries are pointless: the call has failed for a while, or also before the game was restarted.
  bool IsRetryUseless(const Client::Request& request) const;
  // Seconds without data after which the request counts as failed; 0: the general limit. Short at first, because other
  // requests wait behind this one. Grows with each attempt, and while the server responds slowly to all calls. If
  // resending the request could do harm, only its retries have a short limit.
  int32_t SilenceLimitFor(const Client::Request& request) const;
  void HandleResponse(double silence);  // silence: seconds until the first data arrived
  static bool IsStarting();             // not all services are ready

 private:
  friend Singleton;
  FailingCalls();
  using Action = Client::QuibServiceFacade::RequestQueueUpdateAction;
  void HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action);
  double LongestSilence() const;  // seconds, among the responses of the last minutes

  struct Failures {                   // consecutive failures
    int32_t Earlier = 0, Latest = 0;  // before and after the last restart of the game
    bool IsServiceDown = false;       // failed long ago, too, while other calls have succeeded since
    double FirstAt = 0;               // since that restart; all times are real seconds
    double LastAt = 0;
    int32_t Count() const { return Earlier + Latest; }
  };
  Failures FailuresOf(const Client::Request& request) const;
  std::map<std::string, Failures> _failures;  // by path
  double _lastResponseAt = 0;                 // time of the last response to any call
  struct Response {
    double ReceivedAt, Silence;
  };
  std::deque<Response> _slowResponses;  // each was slower than all later ones
};

}  // namespace Quib
