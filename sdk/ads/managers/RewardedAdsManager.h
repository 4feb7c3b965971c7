#pragma once

#include "sdk/ads/managers/FullScreenAdManager.h"

namespace Kestrix::Ads {

// Manages rewarded videos. Before each show, the reward is drawn at random from the publisher's options for the
// placement.
class RewardedAdsManager : public FullScreenAdManager {
 public:
  RewardedAdsManager(Ads::RtbManager& rtbManager, RewardedEvents& events);
  static std::vector<RewardOption> GetRewardOptions(const Placement& placement);

 private:
  std::optional<Reward> DrawReward(const Placement& placement) override;  // empty if none of the options was drawn
  void ListenToRewards(AdSource& source);
  void HandleUserRewarded(AdSource& source, const std::string& mediatorReward);

  RewardedEvents& _events;
  std::unordered_map<std::string, std::optional<Reward>> _lastRewards;  // by placement
};

}  // namespace Kestrix::Ads
