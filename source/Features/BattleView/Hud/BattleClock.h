#pragma once

#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The time that a battle may take. It runs from the moment at which the battle can be seen; in the end the player is
// told, and led out by his answer. A member of the view model that shows it: Start in OnShow, Stop in OnHide.
class BattleClock : public Engine::Object {
 public:
  // length: the whole time in seconds, for the clock's animation; 0: it doesn't run. ended: before he is told.
  BattleClock(PropertyBinding<std::string>& timeLeft, PropertyBinding<float>& length, Engine::Callback<void()> ended,
              Engine::Callback<void()> leave);

  void Start(float seconds);  // 0: the battle may take as long as it likes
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
