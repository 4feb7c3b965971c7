#pragma once

#include "sdk/ads/AdsEvents.h"
#include "sdk/ads/managers/AdTypeManager.h"
#include "sdk/ads/services/RetryService.h"

namespace Kestrix::Ads {

// Manages ads that cover the whole screen: interstitials, the offer wall and, in a derived class, rewarded ads. After
// each ad the next one is loaded; failed loads are retried.
class FullScreenAdManager : public AdTypeManager {
 public:
  FullScreenAdManager(AdType type, Ads::RtbManager& rtbManager, FullScreenEvents& events);
  void Load(bool notifyAdLoaded);
  void Show(const Placement& placement);
  bool IsAdAvailable() const { return IsReady(Main) || IsReady(Rtb); }
  bool IsAdPlacementAvailable(const Placement& placement) const;

 protected:
  void NotifyAvailableAgain();

 private:
  virtual std::optional<Reward> DrawReward(const Placement&) { return {}; }  // for watching the ad at this placement

  void ListenTo(AdSource& source);
  void HandleAdLoaded(AdSource& source, const std::string& loadInfo);
  void HandleAdLoadFailed(AdSource& source, const std::string& failureInfo);
  void HandleAdShown(AdSource& source, const std::string& impression);
  void HandleAdShowFailed(AdSource& source, const std::string& failureInfo);
  void HandleRevenuePaid(AdSource& source, const std::string& impression);
  void HandleAdDismissed(AdSource& source, AdDismissedReason reason);

  bool IsReady(const AdSource& source) const;
  void LoadMainAd(bool isForced = false);
  void LoadRtbAd();
  void LoadRtbAdIfNone();
  void ReloadAd(AdSource& source, bool isForced = false) { &source == &Rtb ? LoadRtbAd() : LoadMainAd(isForced); }
  void RetryLoadAd(AdSource& source);
  bool PrepareLoad(AdSource& source, bool isForced = false);
  bool CheckShield();

  std::optional<Refusal> FindRefusalOfShow(const Placement& placement) const;
  AdSource& SelectWinner();
  std::pair<AdSource*, RtbEngineStatus> Compete();
  AdSource& LoseRtbAd();
  void Display(AdSource& source);

  void NotifyLoaded();
  void NotifyAvailable();
  void NotifyShown() const;

  FullScreenEvents& _events;
  Ads::RetryService& _retryService = KestrixServiceFactory::GetService<Ads::RetryService>();
  std::shared_ptr<AdCompetition> _competition;  // the last one; null if no network bids for this ad type
  int32_t _competitionsLost = 0;                // by the bidder's current ad
  bool _hasNotifiedAvailable = false;           // since the last show
  bool _shouldNotifyLoaded = false;             // the game has requested the load
  bool _hasReportedShield = false;              // since the last load
};

}  // namespace Kestrix::Ads
