#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/BattleView/Hud/BattleClock.h"

namespace Quib {

struct EndMatchMessage;

// The time that is left for a battle of the alliance's war.
class AllianceWarsBattleTimerViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> BattleTimer;
  PropertyBinding<float> BattleTimerAnimation;  // the length of the battle in seconds
  PropertyBinding<bool> IsAllianceWarsBattle;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void OnBattleFinished(const EndMatchMessage&) { _clock.Stop(); }
  void ConfirmBattleTimeEnded();

  bool _isTutorialBattle = false;
  BattleClock _clock{BattleTimer,
                     BattleTimerAnimation,
                     {},
                     Engine::Bind<&AllianceWarsBattleTimerViewModel::ConfirmBattleTimeEnded>(this)};
  DESCRIBED(AllianceWarsBattleTimerViewModel)
};

}  // namespace Quib
