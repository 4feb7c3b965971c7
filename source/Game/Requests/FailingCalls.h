#pragma once

#include <deque>
#include <map>
#include <string>

#include "client/QuibPlatformFacade.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// The calls that have failed, in whatever way, since the server last answered them. It may answer all others: then one
// of its services is down.
class FailingCalls : public Engine::Object, public Morvent::Singleton<FailingCalls> {
 public:
  void Add(const Client::Request& request);
  void HandleNewStart();
  // Neither further attempts nor a new start have helped; or attempts for so long that a new start wouldn't.
  bool IsHopeless(const Client::Request& request) const;
  // If this call is given up, a battle was won in vain, or can't go on. So it is sent again for a minute, however often it
  // fails. Then he is told of a lost line; a new start leads back to battles in the arena and in wars.
  static bool DecidesBattle(const Client::Request& request);
  // Such a call has its minute. Told of a lost line meanwhile, the player would begin anew and lose that battle.
  bool IsBattleOpen() const;
  // Begun anew for a lost line, the game would take a battle from him that he can still win: one that he fights, or whose
  // end is under way and hasn't failed for its minute.
  bool IsFighting() const;
  // For how many seconds nothing may come until it counts as failed; 0: as long as any call may take. Others wait behind
  // it. It gets more with each attempt, and where the server is slow with all calls.
  int32_t PatienceWith(const Client::Request& request) const;
  void HandleAnswer(double silence);  // for so many seconds nothing had come

 private:
  friend Singleton;
  FailingCalls();
  using Action = Client::QuibServiceFacade::RequestQueueUpdateAction;
  void HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action);
  double LongestSilence() const;  // before an answer of the last minutes

  struct Failures {                   // in a row
    int32_t Earlier = 0, Latest = 0;  // before `Start` and since
    bool IsServiceDown = false;       // it failed long ago, too, and only others have answered since
    int32_t Start = 0;
    double FirstAt = 0, LastAt = 0;  // since `Start`; real seconds
  };
  std::map<std::string, Failures> _failures;   // by path
  Engine::Ref<const Client::Request> _battle;  // the last call that decides one and has failed, while it is under way
  double _battleFailsSince = 0;                // real seconds, as all times here
  Engine::Ref<const Client::Request> _end;     // the last end of a battle, while it is under way
  int32_t _start = 0;
  double _answeredAt = 0, _failedAt = 0;  // any call
  struct Answer {
    double CameAt, Silence;  // real seconds
  };
  std::deque<Answer> _slowAnswers;  // each was slower than all that have come since
};

}  // namespace Quib
