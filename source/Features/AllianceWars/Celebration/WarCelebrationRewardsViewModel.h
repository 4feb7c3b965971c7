#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class StorePurchasedItemGroupData;
class WarAllianceRankingViewModel;
class WarOverallScoreStateInfo;

// Before his rewards the player sees which place his alliance has reached.
class WarCelebrationRewardsViewModel : public ViewModelOf<StorePurchasedItemGroupData> {
 public:
  PropertyBinding<bool> ShowRanking;
  PropertyBinding<int32_t> TitleActivator, SubTitleActivator;  // 0 to 4, by the place

  void OnShow() override;
  void OnExitRankingAnimation();  // on to the rewards

 private:
  static constexpr const char* ALLIANCE_WARS_CLAIM_TITLE = "alliance_wars_claim_title";
  void Show(const WarOverallScoreStateInfo& score);

  Engine::Ref<WarAllianceRankingViewModel> _ranking;
  DESCRIBED(WarCelebrationRewardsViewModel)
};

}  // namespace Quib
