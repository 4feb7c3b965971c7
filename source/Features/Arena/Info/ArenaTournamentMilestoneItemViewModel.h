#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Engine {
struct LayoutGroup;
}

namespace Quib {

struct ArenaTournamentMilestoneContext {
  ArenaTournamentMilestone Milestone;
  bool IsAchieved = false;
};

// A milestone of a tournament, with its rewards, below a banner if it has one.
class ArenaTournamentMilestoneItemViewModel : public ViewModelOf<ArenaTournamentMilestoneContext> {
 public:
  PropertyBinding<std::string> Score, Title;
  PropertyBinding<bool> HasBanner, IsAchieved, ShowRewardsLoadingWheel;
  PropertyBinding<std::vector<std::shared_ptr<RewardDrop>>> RewardDrops;
  PropertyBinding<RawImageBindingSetup> BannerRewardIcon;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleBanner(const Engine::Any& banner);
  void RequestRewards();

  Engine::Ref<Engine::LayoutGroup> _gridLayoutGroup;
  int32_t _rewardBannerOffsetTop = 330;
  LatestResponse _rewards;
  DESCRIBED(ArenaTournamentMilestoneItemViewModel)
};

}  // namespace Quib
