#pragma once

#include "client/Request.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// A battle whose end the server doesn't know yet. No line that is away for a while may take it from the player.
class UndecidedBattle : public Morvent::Singleton<UndecidedBattle> {
 public:
  // A call that decides a battle (`CallRules`) has failed, and still has its minute. Told of a lost line now, he would
  // begin anew and lose that battle.
  bool HasItsMinute() const;
  // Begun anew for a lost line, the game would take a battle from him that he can still win: one that he fights, or
  // whose end is under way and hasn't failed for its minute.
  bool IsFighting() const;
  bool IsEnding() const { return bool(_end); }  // the server hasn't answered its end yet

  void HandleEnd(const Client::Request& call) { _end = call; }  // it tells the server of the end
  void HandleMaintenance() { _failing = {}; }                   // the server takes no end now
  void BeginMinute();                                           // it may take it again
  void HandleFailure(const Client::Request& call);              // any call's
  void HandleNewStart() { _end = _failing = {}; }               // whoever was to send them again may still hold them

 private:
  friend Singleton;
  UndecidedBattle() = default;

  // Each is gone once its call is.
  Engine::Ref<const Client::Request> _end;      // the last battle's
  Engine::Ref<const Client::Request> _failing;  // the last call that decides a battle and has failed
  double _failsSince = 0;                       // real seconds
  double _lastFailureAt = 0;                    // of any call
};

}  // namespace Quib
