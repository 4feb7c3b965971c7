#pragma once

#include "sdk/ads/AdsPackage.h"

namespace Kestrix::Ads {

// Never starts, has no ads and tells nobody. A test derives from it what it wants to see.
struct SilentAdsApi : Engine::Object, IAdsApi, IAdsExperimentalApi {
  void Init(bool) override {}
  bool IsInitialized() const override { return {}; }
  void SetOnInitializationFinished(Callback) override {}
  void GrantGdprConsent() override {}
  void RevokeGdprConsent() override {}
  void LoadAndShowBanner(const Placement&, int32_t, int32_t) override {}
  void LoadBanner(const Placement&) override {}
  void ShowBanner(const Placement&, int32_t, int32_t) override {}
  void MoveBanner(const Placement&, int32_t, int32_t) override {}
  void HideBanner() override {}
  void FadeInBanner(float) override {}
  void FadeOutBanner(float) override {}
  bool IsBannerAvailable(const Placement&) const override { return {}; }
  bool IsBannerEligible(const Placement&) const override { return {}; }
  NextOpportunity GetBannerNextOpportunity(const Placement&) const override { return {}; }
  bool IsBannerShowing() const override { return {}; }
  bool IsBannerProcessRunning() const override { return {}; }
  void SkipShowBannerOpportunity(const Placement&, AdSkipGameReason, const std::string&) override {}
  void SetOnBannerLoaded(Engine::Callback<void(const std::string& network)>) override {}
  void SetOnBannerLoadFailed(ReasonCallback) override {}
  void SetOnBannerWillShow(WillShowCallback) override {}
  void SetOnBannerShown(Callback) override {}
  void SetOnBannerShowFailed(ReasonCallback) override {}
  void SetOnBannerFinished(ReasonCallback) override {}
  int32_t GetBannerWidthPx(bool) const override { return {}; }
  int32_t GetBannerHeightPx(bool) const override { return {}; }
  int32_t HorizontallyConvertFromDensityIndependentPixels(float) const override { return {}; }
  int32_t VerticallyConvertFromDensityIndependentPixels(float) const override { return {}; }
  void LoadInterstitial() override {}
  void ShowInterstitial(const Placement&) override {}
  bool IsInterstitialShowing() const override { return {}; }
  bool IsInterstitialAvailable(const Placement&) const override { return {}; }
  bool IsInterstitialEligible(const Placement&) const override { return {}; }
  NextOpportunity GetInterstitialNextOpportunity(const Placement&) const override { return {}; }
  void SkipLoadInterstitialOpportunity(const std::string&) override {}
  void SkipShowInterstitialOpportunity(const Placement&, AdSkipGameReason, const std::string&) override {}
  void SetOnInterstitialLoaded(Callback) override {}
  void SetOnInterstitialAvailable(Callback) override {}
  void RemoveOnInterstitialAvailable(const Callback&) override {}
  void SetOnInterstitialWillShow(WillShowCallback) override {}
  void SetOnInterstitialShown(Callback) override {}
  void SetOnInterstitialShowFailed(ReasonCallback) override {}
  void SetOnInterstitialFinished(Callback) override {}
  void LoadRewarded() override {}
  void ShowRewarded(const Placement&) override {}
  bool IsRewardedShowing() const override { return {}; }
  bool IsRewardedAvailable(const Placement&) const override { return {}; }
  bool IsRewardedEligible(const Placement&) const override { return {}; }
  NextOpportunity GetRewardedNextOpportunity(const Placement&) const override { return {}; }
  std::vector<RewardOption> GetRewardOptions(const Placement&) const override { return {}; }
  void SkipLoadRewardedOpportunity(const std::string&) override {}
  void SkipShowRewardedOpportunity(const Placement&, AdSkipGameReason, const std::string&) override {}
  void SetOnRewardedLoaded(Callback) override {}
  void SetOnRewardedAvailable(Callback) override {}
  void RemoveOnRewardedAvailable(const Callback&) override {}
  void SetOnRewardedWillShow(WillShowCallback) override {}
  void SetOnRewardedShown(Callback) override {}
  void SetOnRewardedShowFailed(ReasonCallback) override {}
  void SetOnRewardedReward(Engine::Callback<void(const std::string& commodity, int32_t quantity)>) override {}
  void SetOnRewardedRewardGiven(Engine::Callback<void(const Reward&)>) override {}
  void SetOnRewardedFinished(Callback) override {}
  void LoadOfferWall() override {}
  void ShowOfferWall(const Placement&) override {}
  bool IsOfferWallShowing() const override { return {}; }
  bool IsOfferWallAvailable(const Placement&) const override { return {}; }
  bool IsOfferWallEligible(const Placement&) const override { return {}; }
  NextOpportunity GetOfferwallNextOpportunity(const Placement&) const override { return {}; }
  void SkipLoadOfferWallOpportunity(const std::string&) override {}
  void SkipShowOfferWallOpportunity(const Placement&, AdSkipGameReason, const std::string&) override {}
  void SetOnOfferWallLoaded(Callback) override {}
  void SetOnOfferWallAvailable(Callback) override {}
  void RemoveOnOfferWallAvailable(const Callback&) override {}
  void SetOnOfferWallWillShow(WillShowCallback) override {}
  void SetOnOfferWallShown(Callback) override {}
  void SetOnOfferWallShowFailed(ReasonCallback) override {}
  void SetOnOfferWallFinished(Callback) override {}
  bool IsAnyAdShowing() const override { return {}; }
  bool IsFullScreenAdShowing() const override { return {}; }
  Placement CreatePlacement(const std::string&, Placement::ExtraData, int32_t) const override { return {}; }
  void SetPlacementOpportunity(Placement&, int32_t) const override {}

  void SetOnOfferWallInitSuccess(Engine::Callback<void()>) override {}
  void SetOnOfferWallInitFailure(Engine::Callback<void()>) override {}
  void SetOnRewardedShownWithInfo(Engine::Callback<void(const ImpressionData&)>) override {}
  void SetOnInterstitialShownWithInfo(Engine::Callback<void(const ImpressionData&)>) override {}
  void SetOnBannerLoadedWithInfo(Engine::Callback<void(const ImpressionData&)>) override {}
  void ClearListeners() override {}
  std::string GetAdUnitIdString(AdType) const override { return {}; }
  void ShowMediationDebugger() override {}
};

}  // namespace Kestrix::Ads
