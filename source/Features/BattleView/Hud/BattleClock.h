#pragma once

#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The time limit of a battle. It starts when the battle becomes visible. If it runs out before the battle is decided, a
// dialog informs the player and then leads out of the battle. Make it a member of the view model that shows it, and
// call Start in OnShow, Stop in OnHide.
class BattleClock : public Engine::Object {
 public:
  // length: the total time in seconds, for the clock's animation; 0: the clock isn't running. ended: called before the
  // dialog opens. leave: called when the player closes the dialog.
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
