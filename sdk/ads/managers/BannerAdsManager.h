#pragma once

#include "sdk/ads/AdsEvents.h"
#include "sdk/ads/managers/AdTypeManager.h"

namespace Kestrix::Ads {

// Manages the banner over the game. While it is visible, its network replaces it regularly. The bidding network is used
// only if the main mediator has no banner.
class BannerAdsManager : public AdTypeManager {
 public:
  BannerAdsManager(Ads::RtbManager& rtbManager, BannerEvents& events);

  // `x` and `y` are in the game's pixels.
  void Load(const Placement& placement, int32_t x, int32_t y);
  void LoadAndShow(const Placement& placement, int32_t x, int32_t y);
  void Show(const Placement& placement, int32_t x, int32_t y);  // shows a banner that is already loaded
  void Move(const Placement& placement, int32_t x, int32_t y);
  void Hide(AdDismissedReason reason);  // also cancels an unfinished LoadAndShow
  void FadeIn(float seconds);
  void FadeOut(float seconds);
  void SkipOpportunity(const Placement& placement, const Refusal& refusal) const;  // for loading and for showing

  bool IsAdViewAvailable(const Placement& placement) const;
  bool IsAdViewShowing() const { return _isShowing; }
  bool IsAdViewProcessRunning() const { return _isProcessRunning; }

 private:
  void ListenTo(AdSource& source);
  void HandleReady(AdSource& source, const std::string& loadInfo);
  void HandleLoadFailed(AdSource& source, const std::string& failureInfo);
  void HandleWillShow(AdSource& source, const std::string& impression = "");
  void HandleShown(AdSource& source, const std::string& impression);
  void HandleShowFailed(AdSource& source, const std::string& failureInfo);

  void SetLayout(const Placement& placement, int32_t x, int32_t y);
  void LoadAndShow(AdSource& source);
  void HideAdView();
  void RefuseLoad(const Refusal& refusal);
  void RefuseShow(const Placement& placement, const Refusal& refusal);
  void RefuseLoadAndShow(const Placement& placement, const Refusal& refusal);
  void NotifyLoaded(const ImpressionData& impression) const;

  bool IsLoading() const { return Main.IsLoading() || Rtb.IsLoading(); }
  bool IsReadyToShow() const;
  bool IsOnScreen(const AdSource& source) const;
  void Refresh(AdSource& source);
  std::optional<AdFailureReason> Fail(AdSource& source, const std::string& failureInfo);
  std::vector<MediatorAdapter*> EnabledAdapters() const;

  BannerEvents& _events;
  Ads::Placement _placement;
  bool _isProcessRunning = false;    // the game has requested a banner
  bool _isShowing = false;           // the network has announced the display
  bool _showsAutomatically = false;  // shown as soon as it is loaded
};

}  // namespace Kestrix::Ads
