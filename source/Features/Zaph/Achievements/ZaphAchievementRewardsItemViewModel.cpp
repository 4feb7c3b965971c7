/*
 * Copies one stage's context into the bindings and hands its drops to two nested parts, which
 * OnHide empties again.
 */
#include "source/Features/Zaph/Achievements/ZaphAchievementRewardsItemViewModel.h"

#include "source/Common/ViewModels/ShowPart.h"

namespace Quib {

DESCRIBE(ZaphAchievementRewardsItemViewModel, InitializableViewModel, Claimed, Available, AvailableOrClaimed,
         IsTopAvailable, IsLastAvailable, CircleScale, HasSecondaryReward, StageNumber, StageDifficultyName,
         _smallerCircleScale, _firstReward, _secondReward);

void ZaphAchievementRewardsItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const ZaphAchievementRewardsItemContext& item = *_data;
  Claimed = item.ClaimState == EZaphAchievementClaimState::Claimed;
  Available = item.ClaimState == EZaphAchievementClaimState::Available;
  AvailableOrClaimed = item.ClaimState != EZaphAchievementClaimState::Unavailable;
  IsTopAvailable = item.IsTopAvailable;
  IsLastAvailable = item.IsLastAvailable;
  // The hardest stage gets the full scale, the others _smallerCircleScale, which is 0.8 on each
  // axis by default.
  CircleScale = item.IsLast ? Engine::Vector3{1, 1, 1} : _smallerCircleScale;
  StageNumber = std::to_string(item.StageNumber);
  StageDifficultyName = item.StageDifficultyName;
  const auto& drops = item.StageRewards.ItemDrops;
  // Gives an empty value past the end of the drops, so with one drop the second part is emptied
  // instead of reading out of range. With three drops, the third isn't shown here.
  const auto reward = [&drops](size_t place) {
    return place < drops.size() ? Engine::Any(drops[place]) : Engine::Any();
  };
  HasSecondaryReward = drops.size() > 1;
  ShowPart(_firstReward, reward(0));
  ShowPart(_secondReward, reward(1));
}

void ZaphAchievementRewardsItemViewModel::OnHide() {
  ShowPart(_firstReward, {});
  ShowPart(_secondReward, {});
  ViewModelOf::OnHide();
}

}  // namespace Quib
