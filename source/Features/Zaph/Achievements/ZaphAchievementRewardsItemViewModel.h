#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/BattleModes/BattleAchievementThriftParser.h"
#include "source/Features/Zaph/ZaphAchievementCardContext.h"

namespace Quib {

// The reward of an achievement on one stage.
struct ZaphAchievementRewardsItemContext {
  BattleAchievementStageRewards StageRewards;
  EZaphAchievementClaimState ClaimState = EZaphAchievementClaimState::Unavailable;
  int32_t StageNumber = 0;  // from 1
  std::string StageDifficultyName, StageId;
  bool IsLast = false;  // this is the hardest stage
  // The reward can be claimed, and is the topmost such one; or belongs to the hardest stage.
  bool IsTopAvailable = false, IsLastAvailable = false;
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
