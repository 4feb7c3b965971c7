#include "sdk/ads/managers/RewardedAdsManager.h"

#include "engine/core/Random.h"
#include "sdk/ads/EngineMessageHelper.h"
#include "sdk/ads/config/AdsSupplyConfig.h"

namespace Kestrix::Ads {

RewardedAdsManager::RewardedAdsManager(Ads::RtbManager& rtbManager, RewardedNews& news)
    : FullScreenAdManager(AdType::REWARDED, rtbManager, news), _news(news) {
  ListenToRewards(Main);
  if (Rtb.Adapter) ListenToRewards(Rtb);
}
void RewardedAdsManager::ListenToRewards(Road& road) {
  road.Adapter->Listeners().Rewarded.UserRewarded.Add(Hear(&RewardedAdsManager::HandleUserRewarded, road));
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

void RewardedAdsManager::HandleUserRewarded(Road& road, const std::string& mediatorReward) {
  const std::optional<Reward> promised = _lastRewards[road.Show->Placement.Primary];
  if (!road.Show->SetIsRewarded(promised) || road.Show != CurrentShow) return;
  auto told = EngineMessageHelper::MessageStringToDictionary(mediatorReward);
  _news.Reward.Tell(told["currencyType"], ReadQuantity(told["amount"]));
  _news.RewardGiven.Tell(promised.value_or(Reward()));
  // A long video may count as dismissed before its end, and the game is then notified of the next ad. But the game
  // relies on the last notification it gets, so after the reward it needs another one for that ad.
  if (CurrentShow->IsFinished()) TellAvailableAgain();
}

}  // namespace Kestrix::Ads
