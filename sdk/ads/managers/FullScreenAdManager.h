#pragma once

#include "sdk/ads/AdsNews.h"
#include "sdk/ads/managers/AdTypeManager.h"
#include "sdk/ads/services/RetryService.h"

namespace Kestrix::Ads {

// Manages ads that cover the whole screen: interstitials, the offer wall and, in a derived class, rewarded ads. After
// each ad the next one is loaded, with retries until there is one.
class FullScreenAdManager : public AdTypeManager {
 public:
  FullScreenAdManager(AdType type, Ads::RtbManager& rtbManager, FullScreenNews& news);
  void Load(bool notifyAdLoaded);
  void Show(const Placement& placement);
  bool IsAdAvailable() const { return IsReady(Main) || IsReady(Rtb); }
  bool IsAdPlacementAvailable(const Placement& placement) const;

 protected:
  void TellAvailableAgain();

 private:
  virtual std::optional<Reward> DrawReward(const Placement&) { return {}; }  // for watching the ad at this placement

  void ListenTo(Road& road);
  void HandleAdLoaded(Road& road, const std::string& loadInfo);
  void HandleAdLoadFailed(Road& road, const std::string& failureInfo);
  void HandleAdShown(Road& road, const std::string& impression);
  void HandleAdShowFailed(Road& road, const std::string& failureInfo);
  void HandleRevenuePaid(Road& road, const std::string& impression);
  void HandleAdDismissed(Road& road, AdDismissedReason reason);

  bool IsReady(const Road& road) const;
  void LoadMainAd(bool isForced = false);
  void LoadRtbAd();
  void LoadRtbAdIfNone();
  void ReloadAd(Road& road, bool isForced = false) { &road == &Rtb ? LoadRtbAd() : LoadMainAd(isForced); }
  void RetryLoadAd(Road& road);
  bool ShouldAsk(Road& road, bool isForced = false);
  bool IsHeldByShield();

  std::optional<Refusal> FindRefusalOfShow(const Placement& placement) const;
  Road& SelectWinner();
  std::pair<Road*, RtbEngineStatus> Compete();
  Road& LoseRtbAd();
  void Display(Road& road);

  void TellLoaded();
  void TellAvailable();
  void TellShown() const;

  FullScreenNews& _news;
  Ads::RetryService& _retryService = KestrixServiceFactory::GetService<Ads::RetryService>();
  std::shared_ptr<AdCompetition> _competition;  // the last one; null without bidding
  int32_t _competitionsLost = 0;                // by the bidder's current ad
  bool _isAvailableTold = false;                // since the last show
  bool _shouldTellLoaded = false;               // the game has requested the load
  bool _isShieldTold = false;                   // since the last load
};

}  // namespace Kestrix::Ads
