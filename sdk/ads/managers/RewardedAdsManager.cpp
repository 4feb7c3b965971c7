#include "sdk/ads/managers/RewardedAdsManager.h"

#include "engine/core/Random.h"
#include "sdk/ads/EngineMessageHelper.h"
#include "sdk/ads/config/AdsSupplyConfig.h"

namespace Kestrix::Ads {

RewardedAdsManager::RewardedAdsManager(Ads::RtbManager& rtbManager, RewardedEvents& events)
    : FullScreenAdManager(AdType::REWARDED, rtbManager, events), _events(events) {
  ListenToRewards(Main);
  if (Rtb.Adapter) ListenToRewards(Rtb);
}
void RewardedAdsManager::ListenToRewards(AdSource& source) {
  source.Adapter->Listeners().Rewarded.UserRewarded.Add(MakeListener(&RewardedAdsManager::HandleUserRewarded, source));
}

std::vector<RewardOption> RewardedAdsManager::GetRewardOptions(const Placement& placement) {
  return AdsSupplyConfig::GetSupplyConfig(AdType::REWARDED, placement).RewardOptions;
}

std::optional<Reward> RewardedAdsManager::DrawReward(const Placement& placement) {
  std::optional<Reward>& drawn = _lastRewards[placement.Primary];
  drawn.reset();
  double left = Engine::Random::Unit();
  for (const RewardOption& option : GetRewardOptions(placement)) {
    left -= option.Probability;
    if (left >= 0) continue;
    drawn = option.Reward;
    break;
  }
  return drawn;
}

static int32_t ReadQuantity(const std::string& text) {
  const int64_t quantity = Engine::Any(text).ToInt();
  return std::in_range<int32_t>(quantity) ? int32_t(quantity) : 0;
}

void RewardedAdsManager::HandleUserRewarded(AdSource& source, const std::string& mediatorReward) {
  const std::optional<Reward> promised = _lastRewards[source.Show->Placement.Primary];
  if (!source.Show->SetIsRewarded(promised) || source.Show != CurrentShow) return;
  auto values = EngineMessageHelper::MessageStringToDictionary(mediatorReward);
  _events.Reward.Notify(values["currencyType"], ReadQuantity(values["amount"]));
  _events.RewardGiven.Notify(promised.value_or(Reward()));
  // A long video may count as dismissed before its end, and the game is then notified of the next ad. But the game
  // relies on the last notification it gets, so after the reward it needs another one for that ad.
  if (CurrentShow->IsFinished()) NotifyAvailableAgain();
}

}  // namespace Kestrix::Ads
