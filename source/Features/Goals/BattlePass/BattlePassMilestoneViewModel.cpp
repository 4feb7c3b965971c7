#include "source/Features/Goals/BattlePass/BattlePassMilestoneViewModel.h"

#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EGoalQuestState;

DESCRIBE(BattlePassMilestoneViewModel, InitializableViewModel, QuestIndex, QuestInfo, RewardsList, PremiumRewardsList,
         RewardsLastIndex, PremiumRewardsLastIndex, RequiredPoints, IsLastCompleted, IsNextMilestone, StateIsClaimed,
         StateIsClaimedOrPremiumClaimable, StateIsAvailable, StateIsUnavailable, AreRewardsWaiting,
         ArePremiumRewardsWaiting);

void BattlePassMilestoneViewModel::OnShow() {
  ViewModelOf::OnShow();
  const auto events = The<EventQuestServiceOnline>();
  if (!_data || !_data->Quest || !events->BattlePass) return;
  const DailyGoalOrQuestInfo& milestone = *_data->Quest;
  QuestIndex = _data->QuestNumber;
  QuestInfo = _data->Quest;
  RewardsList = milestone.Rewards;
  PremiumRewardsList = milestone.PremiumRewards;
  RewardsLastIndex = int32_t(milestone.Rewards.size()) - 1;
  PremiumRewardsLastIndex = int32_t(milestone.PremiumRewards.size()) - 1;
  RequiredPoints = milestone.TotalProgress;
  IsLastCompleted = _data->Quest == The<DailyGoalsAndQuestsFacade>()->GetLastBattlePassCompletedMilestone();
  IsNextMilestone = events->BattlePass->NextMilestoneNumber() == _data->QuestNumber;

  StateIsClaimed = milestone.State == Claimed;
  StateIsClaimedOrPremiumClaimable = milestone.State == Claimed || milestone.State == PremiumClaimable;
  StateIsAvailable = milestone.State == Available;
  StateIsUnavailable = milestone.State == Unavailable;
  AreRewardsWaiting = milestone.State == Claimable;
  ArePremiumRewardsWaiting =
      events->IsPremiumBattlePass && (milestone.State == Claimable || milestone.State == PremiumClaimable);
}

}  // namespace Quib
