#pragma once

#include <deque>
#include <map>
#include <string>

#include "client/QuibPlatformFacade.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// The calls that have failed, in whatever way, since the server last answered them. They tell whether a call is worth
// sending again, and how long to wait for it. The server may answer all others: then one of its services is down.
class FailingCalls : public Engine::Object, public Morvent::Singleton<FailingCalls> {
 public:
  void Add(const Client::Request& request);
  void HandleNewStart();
  // Neither further attempts nor a new start have helped; or attempts for so long that a new start wouldn't.
  bool IsHopeless(const Client::Request& request) const;
  // For how many seconds nothing may come until it counts as failed; 0: as long as any call may take. Others wait
  // behind it. It gets more with each attempt, and where the server is slow with all calls.
  int32_t PatienceWith(const Client::Request& request) const;
  void HandleAnswer(double silence);  // for so many seconds nothing had come
  static bool IsStarting();           // not all services are ready

 private:
  friend Singleton;
  FailingCalls();
  using Action = Client::QuibServiceFacade::RequestQueueUpdateAction;
  void HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action);
  double LongestSilence() const;  // before an answer of the last minutes

  struct Failures {                   // in a row
    int32_t Earlier = 0, Latest = 0;  // before the last new start, and since
    bool IsServiceDown = false;       // it failed long ago, too, and only others have answered since
    double FirstAt = 0;               // since that start; real seconds, as all times here
    double LastAt = 0;
    int32_t Count() const { return Earlier + Latest; }
  };
  Failures FailuresOf(const Client::Request& request) const;
  std::map<std::string, Failures> _failures;  // by path
  double _answeredAt = 0;                     // when the last answer came, to any call
  struct Answer {
    double CameAt, Silence;
  };
  std::deque<Answer> _slowAnswers;  // each was slower than all that have come since
};

}  // namespace Quib
