#pragma once

#include "sdk/ads/AdsPackage.h"
#include "sdk/ads/managers/AdsManagerService.h"

namespace Kestrix::Ads {

// The game's interface to its ads: passes calls to the manager of the ad type. Nothing is loaded or shown until the
// networks have started. Earlier, as soon as there are managers, the game can check whether an ad is allowed, and
// report skipped opportunities.
class AdsApi : public Engine::Object, public IAdsApi, public IAdsExperimentalApi {
 public:
  void Init(bool isDebug) override { _service.Init(isDebug); }
  bool IsInitialized() const override { return _service.IsInitialized(); }
  void SetOnInitializationFinished(Callback callback) override {
    _events.InitializationFinished.Set(std::move(callback));
  }
  void GrantGdprConsent() override { _service.GrantGdprConsent(); }
  void RevokeGdprConsent() override { _service.RevokeGdprConsent(); }

  // ---- Banners
  void LoadAndShowBanner(const Placement& placement, int32_t x, int32_t y) override {
    if (IsInitialized()) Banner().LoadAndShow(placement, x, y);
  }
  void LoadBanner(const Placement& placement) override {
    if (IsInitialized()) Banner().Load(placement, 0, 0);
  }
  void ShowBanner(const Placement& placement, int32_t x, int32_t y) override {
    if (IsInitialized()) Banner().Show(placement, x, y);
  }
  void MoveBanner(const Placement& placement, int32_t x, int32_t y) override {
    if (IsInitialized()) Banner().Move(placement, x, y);
  }
  void HideBanner() override {
    if (IsInitialized()) Banner().Hide(AdDismissedReason::NONE);
  }
  void FadeInBanner(float animationDuration) override {
    if (IsInitialized()) Banner().FadeIn(animationDuration);
  }
  void FadeOutBanner(float animationDuration) override {
    if (IsInitialized()) Banner().FadeOut(animationDuration);
  }
  bool IsBannerAvailable(const Placement& placement) const override {
    return IsInitialized() && Banner().IsAdViewAvailable(placement);
  }
  bool IsBannerEligible(const Placement& placement) const override { return IsEligible(AdType::BANNER, placement); }
  NextOpportunity GetBannerNextOpportunity(const Placement& placement) const override {
    return GetNextOpportunity(AdType::BANNER, placement);
  }
  bool IsBannerShowing() const override { return IsInitialized() && Banner().IsAdViewShowing(); }
  bool IsBannerProcessRunning() const override { return IsInitialized() && Banner().IsAdViewProcessRunning(); }
  void SkipShowBannerOpportunity(const Placement& placement, AdSkipGameReason reason,
                                 const std::string& reasonDetail) override {
    if (_service.Managers()) Banner().SkipOpportunity(placement, {Engine::EnumName(reason), reasonDetail});
  }
  void SetOnBannerLoaded(Engine::Callback<void(const std::string&)> callback) override {
    _events.Banner.Loaded.Set(std::move(callback));
  }
  void SetOnBannerLoadFailed(ReasonCallback callback) override { _events.Banner.LoadFailed.Set(std::move(callback)); }
  void SetOnBannerWillShow(WillShowCallback callback) override { _events.Banner.WillShow.Set(std::move(callback)); }
  void SetOnBannerShown(Callback callback) override { _events.Banner.Shown.Set(std::move(callback)); }
  void SetOnBannerShowFailed(ReasonCallback callback) override { _events.Banner.ShowFailed.Set(std::move(callback)); }
  void SetOnBannerFinished(ReasonCallback callback) override { _events.Banner.Finished.Set(std::move(callback)); }
  int32_t GetBannerWidthPx(bool applyDeviceScaleFactor) const override;
  int32_t GetBannerHeightPx(bool applyDeviceScaleFactor) const override;
  int32_t HorizontallyConvertFromDensityIndependentPixels(float dps) const override;
  int32_t VerticallyConvertFromDensityIndependentPixels(float dps) const override;

  // ---- Interstitials
  void LoadInterstitial() override { Load(AdType::INTERSTITIAL); }
  void ShowInterstitial(const Placement& placement) override { Show(AdType::INTERSTITIAL, placement); }
  bool IsInterstitialShowing() const override { return IsShowing(AdType::INTERSTITIAL); }
  bool IsInterstitialAvailable(const Placement& placement) const override {
    return IsAvailable(AdType::INTERSTITIAL, placement);
  }
  bool IsInterstitialEligible(const Placement& placement) const override {
    return IsEligible(AdType::INTERSTITIAL, placement);
  }
  NextOpportunity GetInterstitialNextOpportunity(const Placement& placement) const override {
    return GetNextOpportunity(AdType::INTERSTITIAL, placement);
  }
  void SkipLoadInterstitialOpportunity(const std::string& reasonDetail) override {
    SkipLoad(AdType::INTERSTITIAL, reasonDetail);
  }
  void SkipShowInterstitialOpportunity(const Placement& placement, AdSkipGameReason reason,
                                       const std::string& reasonDetail) override {
    SkipShow(AdType::INTERSTITIAL, placement, reason, reasonDetail);
  }
  void SetOnInterstitialLoaded(Callback callback) override { _events.Interstitial.Loaded.Set(std::move(callback)); }
  void SetOnInterstitialAvailable(Callback callback) override {
    _events.Interstitial.Available.Add(std::move(callback));
  }
  void RemoveOnInterstitialAvailable(const Callback& callback) override {
    _events.Interstitial.Available.Remove(callback);
  }
  void SetOnInterstitialWillShow(WillShowCallback callback) override {
    _events.Interstitial.WillShow.Set(std::move(callback));
  }
  void SetOnInterstitialShown(Callback callback) override { _events.Interstitial.Shown.Set(std::move(callback)); }
  void SetOnInterstitialShowFailed(ReasonCallback callback) override {
    _events.Interstitial.ShowFailed.Set(std::move(callback));
  }
  void SetOnInterstitialFinished(Callback callback) override { _events.Interstitial.Finished.Set(std::move(callback)); }

  // ---- Rewarded ads
  void LoadRewarded() override { Load(AdType::REWARDED); }
  void ShowRewarded(const Placement& placement) override { Show(AdType::REWARDED, placement); }
  bool IsRewardedShowing() const override { return IsShowing(AdType::REWARDED); }
  bool IsRewardedAvailable(const Placement& placement) const override {
    return IsAvailable(AdType::REWARDED, placement);
  }
  bool IsRewardedEligible(const Placement& placement) const override { return IsEligible(AdType::REWARDED, placement); }
  NextOpportunity GetRewardedNextOpportunity(const Placement& placement) const override {
    return GetNextOpportunity(AdType::REWARDED, placement);
  }
  void SkipLoadRewardedOpportunity(const std::string& reasonDetail) override {
    SkipLoad(AdType::REWARDED, reasonDetail);
  }
  void SkipShowRewardedOpportunity(const Placement& placement, AdSkipGameReason reason,
                                   const std::string& reasonDetail) override {
    SkipShow(AdType::REWARDED, placement, reason, reasonDetail);
  }
  void SetOnRewardedLoaded(Callback callback) override { _events.Rewarded.Loaded.Set(std::move(callback)); }
  void SetOnRewardedAvailable(Callback callback) override { _events.Rewarded.Available.Add(std::move(callback)); }
  void RemoveOnRewardedAvailable(const Callback& callback) override { _events.Rewarded.Available.Remove(callback); }
  void SetOnRewardedWillShow(WillShowCallback callback) override { _events.Rewarded.WillShow.Set(std::move(callback)); }
  void SetOnRewardedShown(Callback callback) override { _events.Rewarded.Shown.Set(std::move(callback)); }
  void SetOnRewardedShowFailed(ReasonCallback callback) override {
    _events.Rewarded.ShowFailed.Set(std::move(callback));
  }
  void SetOnRewardedFinished(Callback callback) override { _events.Rewarded.Finished.Set(std::move(callback)); }
  std::vector<RewardOption> GetRewardOptions(const Placement& placement) const override;
  void SetOnRewardedReward(Engine::Callback<void(const std::string&, int32_t)> callback) override {
    _events.Rewarded.Reward.Set(std::move(callback));
  }
  void SetOnRewardedRewardGiven(Engine::Callback<void(const Reward&)> callback) override {
    _events.Rewarded.RewardGiven.Set(std::move(callback));
  }

  // ---- The offer wall
  void LoadOfferWall() override { Load(AdType::OFFERWALL); }
  void ShowOfferWall(const Placement& placement) override { Show(AdType::OFFERWALL, placement); }
  bool IsOfferWallShowing() const override { return IsShowing(AdType::OFFERWALL); }
  bool IsOfferWallAvailable(const Placement& placement) const override {
    return IsAvailable(AdType::OFFERWALL, placement);
  }
  bool IsOfferWallEligible(const Placement& placement) const override {
    return IsEligible(AdType::OFFERWALL, placement);
  }
  NextOpportunity GetOfferwallNextOpportunity(const Placement& placement) const override {
    return GetNextOpportunity(AdType::OFFERWALL, placement);
  }
  void SkipLoadOfferWallOpportunity(const std::string& reasonDetail) override {
    SkipLoad(AdType::OFFERWALL, reasonDetail);
  }
  void SkipShowOfferWallOpportunity(const Placement& placement, AdSkipGameReason reason,
                                    const std::string& reasonDetail) override {
    SkipShow(AdType::OFFERWALL, placement, reason, reasonDetail);
  }
  void SetOnOfferWallLoaded(Callback callback) override { _events.OfferWall.Loaded.Set(std::move(callback)); }
  void SetOnOfferWallAvailable(Callback callback) override { _events.OfferWall.Available.Add(std::move(callback)); }
  void RemoveOnOfferWallAvailable(const Callback& callback) override { _events.OfferWall.Available.Remove(callback); }
  void SetOnOfferWallWillShow(WillShowCallback callback) override {
    _events.OfferWall.WillShow.Set(std::move(callback));
  }
  void SetOnOfferWallShown(Callback callback) override { _events.OfferWall.Shown.Set(std::move(callback)); }
  void SetOnOfferWallShowFailed(ReasonCallback callback) override {
    _events.OfferWall.ShowFailed.Set(std::move(callback));
  }
  void SetOnOfferWallFinished(Callback callback) override { _events.OfferWall.Finished.Set(std::move(callback)); }

  // ---- All types
  bool IsAnyAdShowing() const override { return IsShowing(AdType::BANNER) || IsFullScreenAdShowing(); }
  bool IsFullScreenAdShowing() const override;
  void SetPlacementOpportunity(Placement& placement, int32_t opportunity) const override {
    placement.Opportunity = opportunity;
  }

  void SetOnOfferWallInitSuccess(Callback callback) override { _events.OfferWallInitSuccess.Set(std::move(callback)); }
  void SetOnOfferWallInitFailure(Callback callback) override { _events.OfferWallInitFailure.Set(std::move(callback)); }
  void SetOnRewardedShownWithInfo(Engine::Callback<void(const ImpressionData&)> callback) override {
    _events.Rewarded.ShownWithInfo.Set(std::move(callback));
  }
  void SetOnInterstitialShownWithInfo(Engine::Callback<void(const ImpressionData&)> callback) override {
    _events.Interstitial.ShownWithInfo.Set(std::move(callback));
  }
  void SetOnBannerLoadedWithInfo(Engine::Callback<void(const ImpressionData&)> callback) override {
    _events.Banner.LoadedWithInfo.Set(std::move(callback));
  }
  void ClearListeners() override { _events.Clear(); }
  std::string GetAdUnitIdString(AdType type) const override;
  void ShowMediationDebugger() override { _service.ShowMediationDebugger(); }

 private:
  BannerAdsManager& Banner() const { return _service.Managers()->Banner; }
  void Load(AdType type);
  void Show(AdType type, const Placement& placement);
  bool IsShowing(AdType type) const;
  bool IsAvailable(AdType type, const Placement& placement) const;
  bool IsEligible(AdType type, const Placement& placement) const;
  NextOpportunity GetNextOpportunity(AdType type, const Placement& placement) const;
  void SkipLoad(AdType type, const std::string& reasonDetail);
  void SkipShow(AdType type, const Placement& placement, AdSkipGameReason reason, const std::string& reasonDetail);

  AdsEvents _events;
  AdsManagerService _service{_events};
};

}  // namespace Kestrix::Ads
