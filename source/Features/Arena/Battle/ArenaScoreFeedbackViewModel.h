#pragma once

#include "source/Features/BattleView/Hud/BattleClock.h"
#include "source/Features/BattleView/Hud/ScoreFeedbackViewModel.h"

namespace Quib {

struct EndMatchMessage;

// The score of a tournament's battle, and the time that is left for it.
class ArenaScoreFeedbackViewModel : public ScoreFeedbackViewModel {
 public:
  PropertyBinding<std::string> BattleTimer;
  PropertyBinding<float> BattleTimerAnimation;  // the length of the battle in seconds

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 protected:
  bool IsScored() const override;
  std::string PointsIcon() const override;

 private:
  float GetArenaBattleTimer() const;  // seconds; 0: the battle's time is not limited
  void OnBattleFinished(const EndMatchMessage&) { _clock.Stop(); }
  void OnBattleTimeEnded();
  void ConfirmBattleTimeEnded();

  BattleClock _clock{BattleTimer, BattleTimerAnimation,
                     Engine::Bind<&ArenaScoreFeedbackViewModel::OnBattleTimeEnded>(this),
                     Engine::Bind<&ArenaScoreFeedbackViewModel::ConfirmBattleTimeEnded>(this)};
  DESCRIBED(ArenaScoreFeedbackViewModel)
};

}  // namespace Quib
