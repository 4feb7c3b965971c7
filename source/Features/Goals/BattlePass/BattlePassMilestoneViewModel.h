#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

struct BattlePassMilestoneViewData {
  int32_t QuestNumber = 0;  // from 1 on
  std::shared_ptr<DailyGoalOrQuestInfo> Quest;
};

// A milestone of the battle pass: the rewards for all players, and those for owners of the premium battle pass.
class BattlePassMilestoneViewModel : public ViewModelOf<BattlePassMilestoneViewData> {
 public:
  PropertyBinding<int32_t> QuestIndex;  // the milestone's number
  PropertyBinding<std::shared_ptr<DailyGoalOrQuestInfo>> QuestInfo;
  PropertyBinding<DailyGoalOrQuestInfo::Drops> RewardsList, PremiumRewardsList;
  PropertyBinding<int32_t> RewardsLastIndex, PremiumRewardsLastIndex;
  PropertyBinding<int64_t> RequiredPoints;
  PropertyBinding<bool> IsLastCompleted, IsNextMilestone;
  PropertyBinding<bool> StateIsClaimed, StateIsClaimedOrPremiumClaimable, StateIsAvailable, StateIsUnavailable;
  PropertyBinding<bool> AreRewardsWaiting, ArePremiumRewardsWaiting;  // the player can claim them now

  void OnShow() override;
  DESCRIBED(BattlePassMilestoneViewModel)
};

}  // namespace Quib
