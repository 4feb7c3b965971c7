#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class StorePurchasedItemGroupData;
class WarAllianceRankingViewModel;
class WarOverallScoreStateInfo;

// Shows the place that the player's alliance has reached, then the player's rewards.
class WarCelebrationRewardsViewModel : public ViewModelOf<StorePurchasedItemGroupData> {
 public:
  PropertyBinding<bool> ShowRanking;
  PropertyBinding<int32_t> TitleActivator, SubTitleActivator;  // the picture for the place, from 0 to 4

  void OnShow() override;
  void OnExitRankingAnimation();  // goes on to the rewards

 private:
  static constexpr const char* ALLIANCE_WARS_CLAIM_TITLE = "alliance_wars_claim_title";
  void Show(const WarOverallScoreStateInfo& score);

  Engine::Ref<WarAllianceRankingViewModel> _ranking;
  DESCRIBED(WarCelebrationRewardsViewModel)
};

}  // namespace Quib
