#pragma once

#include "sdk/ads/managers/FullScreenAdManager.h"

namespace Kestrix::Ads {

// Videos with a reward, which is drawn before each show from what the publisher offers at the place.
class RewardedAdsManager : public FullScreenAdManager {
 public:
  RewardedAdsManager(Ads::RtbManager& rtbManager, RewardedNews& news);
  static std::vector<RewardOption> GetRewardOptions(const Placement& placement);

 private:
  std::optional<Reward> DrawReward(const Placement& placement) override;  // none: the draw hit no option
  void ListenToRewards(Road& road);
  void HandleUserRewarded(Road& road, const std::string& mediatorReward);

  RewardedNews& _news;
  std::unordered_map<std::string, std::optional<Reward>> _lastRewards;  // by placement
};

}  // namespace Kestrix::Ads
