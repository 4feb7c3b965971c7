#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/BattleModes/BattleAchievementThriftParser.h"
#include "source/Features/Zaph/ZaphAchievementCardContext.h"

namespace Quib {

// A step of an achievement's ladder: what it brings on one stage.
struct ZaphAchievementRewardsItemContext {
  BattleAchievementStageRewards StageRewards;
  EZaphAchievementClaimState ClaimState = EZaphAchievementClaimState::Unavailable;
  int32_t StageNumber = 0;  // from 1
  std::string StageDifficultyName, StageId;
  bool IsLast = false;                                   // the hardest stage's
  bool IsTopAvailable = false, IsLastAvailable = false;  // to be claimed: the topmost one; the hardest stage's
};

class ZaphAchievementRewardsItemViewModel : public ViewModelOf<ZaphAchievementRewardsItemContext> {
 public:
  PropertyBinding<bool> Claimed, Available, AvailableOrClaimed, IsTopAvailable, IsLastAvailable;
  PropertyBinding<Engine::Vector3> CircleScale;
  PropertyBinding<bool> HasSecondaryReward;
  PropertyBinding<std::string> StageNumber, StageDifficultyName;

  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Vector3 _smallerCircleScale{0.8f, 0.8f, 0.8f};
  Engine::Ref<ViewModel> _firstReward, _secondReward;
  DESCRIBED(ZaphAchievementRewardsItemViewModel)
};

}  // namespace Quib
