#pragma once

#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The time that a battle may take. It runs from the moment at which the battle can be seen. When it ends before the
// battle is decided, a dialog tells the player, whose answer leads out of the battle. A member of the view model that
// shows it: Start in OnShow, Stop in OnHide.
class BattleClock : public Engine::Object {
 public:
  // length: the whole time in seconds, for the clock's animation; 0: the clock doesn't run. ended: called before the
  // dialog opens. leave: called with the player's answer.
  BattleClock(PropertyBinding<std::string>& timeLeft, PropertyBinding<float>& length, Engine::Callback<void()> ended,
              Engine::Callback<void()> leave);

  void Start(float seconds);  // 0: the battle's time is not limited
  void Stop();

 private:
  Engine::Routine StartWhenReady(float seconds);
  void OnBattleTimeEnded();

  PropertyBinding<float>& _length;
  Engine::Callback<void()> _ended, _leave;
  ServerCountdown _countdown;
  Engine::RoutineHandle _waiting;
};

}  // namespace Quib
