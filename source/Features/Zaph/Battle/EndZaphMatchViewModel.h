#pragma once

#include "source/Features/BattleModes/End/EndScoreMatchViewModel.h"

namespace Quib {

class GIItemDropEntity;
struct BattleAchievementFeedbackContext;

// The end of a battle against an event's boss: the points, the achievements and the rewards.
class EndZaphMatchViewModel : public EndScoreMatchViewModel {
 public:
  PropertyBinding<bool> NewHighScore;
  PropertyBinding<std::vector<std::shared_ptr<BattleAchievementFeedbackContext>>> Achievements;
  PropertyBinding<std::vector<std::shared_ptr<GIItemDropEntity>>> Rewards;

  void OnShow() override;
  void OnClick();

 private:
  void OnEndMatchResponse();

  float achievementsAnimationDelay = 0.5f, initialAchievementsAnimationDelay = 3;  // seconds
  DESCRIBED(EndZaphMatchViewModel)
};

}  // namespace Quib
