#pragma once

#include "client/Request.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Knows whether the server is still missing the result of a battle. A connection that is lost for a while must not cost
// the player that battle.
class UndecidedBattle : public Morvent::Singleton<UndecidedBattle> {
 public:
  // True during the minute in which a failed call that decides a battle (`CallRules`) is retried. If a lost connection
  // were shown now, the game would restart, and the battle would be lost.
  bool IsStillRetried() const;
  // True while restarting the game would cost the player a battle that can still be won: one in progress, or one whose
  // result is being sent and hasn't failed for its whole minute.
  bool IsFighting() const;
  bool IsResultPending() const { return bool(_resultCall); }  // the server hasn't confirmed its result yet

  void HandleResultSent(const Client::Request& call) { _resultCall = call; }  // `call` sends the result
  void HandleMaintenance() { _failing = {}; }                                 // the server accepts no result now
  void RestartRetries();                                                      // the server may accept it again
  void HandleFailure(const Client::Request& call);                            // `call` may be any call
  // Called when the game restarts. Needed because retry handlers may still hold the calls.
  void HandleRestart() { _resultCall = _failing = {}; }

 private:
  friend Singleton;
  UndecidedBattle() = default;

  // Both become null once the request is gone.
  Engine::Ref<const Client::Request> _resultCall;  // sends the result of the last battle
  Engine::Ref<const Client::Request> _failing;     // the last failed call that decides a battle
  double _failsSince = 0;                          // real seconds
  double _lastFailureAt = 0;                       // of any call
};

}  // namespace Quib
