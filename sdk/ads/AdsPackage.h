#pragma once

#include "engine/core/Callback.h"
#include "sdk/ads/AdsModels.h"

namespace Kestrix::Ads {

// The ads interface for the game. Until the start has finished, nothing is shown or available. Each `SetOn…` replaces
// the previous callback, except `SetOn…Available`, which adds one.
struct IAdsApi {
  using Callback = Engine::Callback<void()>;
  using ReasonCallback = Engine::Callback<void(const std::string& reason)>;
  using WillShowCallback = Engine::Callback<void(const std::string& network, const std::string& creativeId)>;

  virtual ~IAdsApi() = default;
  virtual void Init(bool) {}
  virtual bool IsInitialized() const { return false; }
  virtual void SetOnInitializationFinished(Callback) {}
  virtual void GrantGdprConsent() {}
  virtual void RevokeGdprConsent() {}

  virtual void LoadAndShowBanner(const Placement&, int32_t /*x*/, int32_t /*y*/) {}
  virtual void LoadBanner(const Placement& = {"load"}) {}
  virtual void ShowBanner(const Placement&, int32_t /*x*/, int32_t /*y*/) {}
  virtual void MoveBanner(const Placement&, int32_t /*x*/, int32_t /*y*/) {}
  virtual void HideBanner() {}
  virtual void FadeInBanner(float /*animationDuration*/) {}
  virtual void FadeOutBanner(float /*animationDuration*/) {}
  virtual bool IsBannerAvailable(const Placement&) const { return false; }
  virtual bool IsBannerEligible(const Placement&) const { return false; }
  virtual NextOpportunity GetBannerNextOpportunity(const Placement&) const { return {}; }
  virtual bool IsBannerShowing() const { return false; }
  virtual bool IsBannerProcessRunning() const { return false; }
  virtual void SkipShowBannerOpportunity(const Placement&, AdSkipGameReason /*reason*/,
                                         const std::string& /*reasonDetail*/ = "") {}
  virtual void SetOnBannerLoaded(Engine::Callback<void(const std::string& network)>) {}
  virtual void SetOnBannerLoadFailed(ReasonCallback) {}
  virtual void SetOnBannerWillShow(WillShowCallback) {}
  virtual void SetOnBannerShown(Callback) {}
  virtual void SetOnBannerShowFailed(ReasonCallback) {}
  virtual void SetOnBannerFinished(ReasonCallback) {}
  virtual int32_t GetBannerWidthPx(bool /*applyDeviceScaleFactor*/ = true) const { return -1; }
  virtual int32_t GetBannerHeightPx(bool /*applyDeviceScaleFactor*/ = true) const { return -1; }
  virtual int32_t HorizontallyConvertFromDensityIndependentPixels(float /*dps*/) const { return -1; }
  virtual int32_t VerticallyConvertFromDensityIndependentPixels(float /*dps*/) const { return -1; }

  virtual void LoadInterstitial() {}
  virtual void ShowInterstitial(const Placement&) {}
  virtual bool IsInterstitialShowing() const { return false; }
  virtual bool IsInterstitialAvailable(const Placement&) const { return false; }
  virtual bool IsInterstitialEligible(const Placement&) const { return false; }
  virtual NextOpportunity GetInterstitialNextOpportunity(const Placement&) const { return {}; }
  virtual void SkipLoadInterstitialOpportunity(const std::string& /*reasonDetail*/ = "") {}
  virtual void SkipShowInterstitialOpportunity(const Placement&, AdSkipGameReason /*reason*/,
                                               const std::string& /*reasonDetail*/ = "") {}
  virtual void SetOnInterstitialLoaded(Callback) {}
  virtual void SetOnInterstitialAvailable(Callback) {}
  virtual void RemoveOnInterstitialAvailable(const Callback&) {}
  virtual void SetOnInterstitialWillShow(WillShowCallback) {}
  virtual void SetOnInterstitialShown(Callback) {}
  virtual void SetOnInterstitialShowFailed(ReasonCallback) {}
  virtual void SetOnInterstitialFinished(Callback) {}

  virtual void LoadRewarded() {}
  virtual void ShowRewarded(const Placement&) {}
  virtual bool IsRewardedShowing() const { return false; }
  virtual bool IsRewardedAvailable(const Placement&) const { return false; }
  virtual bool IsRewardedEligible(const Placement&) const { return false; }
  virtual NextOpportunity GetRewardedNextOpportunity(const Placement&) const { return {}; }
  virtual std::vector<RewardOption> GetRewardOptions(const Placement&) const { return {}; }
  virtual void SkipLoadRewardedOpportunity(const std::string& /*reasonDetail*/ = "") {}
  virtual void SkipShowRewardedOpportunity(const Placement&, AdSkipGameReason /*reason*/,
                                           const std::string& /*reasonDetail*/ = "") {}
  virtual void SetOnRewardedLoaded(Callback) {}
  virtual void SetOnRewardedAvailable(Callback) {}
  virtual void RemoveOnRewardedAvailable(const Callback&) {}
  virtual void SetOnRewardedWillShow(WillShowCallback) {}
  virtual void SetOnRewardedShown(Callback) {}
  virtual void SetOnRewardedShowFailed(ReasonCallback) {}
  virtual void SetOnRewardedReward(Engine::Callback<void(const std::string& commodity, int32_t quantity)>) {}
  virtual void SetOnRewardedRewardGiven(Engine::Callback<void(const Reward&)>) {}
  virtual void SetOnRewardedFinished(Callback) {}

  virtual void LoadOfferWall() {}
  virtual void ShowOfferWall(const Placement&) {}
  virtual bool IsOfferWallShowing() const { return false; }
  virtual bool IsOfferWallAvailable(const Placement&) const { return false; }
  virtual bool IsOfferWallEligible(const Placement&) const { return false; }
  virtual NextOpportunity GetOfferwallNextOpportunity(const Placement&) const { return {}; }
  virtual void SkipLoadOfferWallOpportunity(const std::string& /*reasonDetail*/ = "") {}
  virtual void SkipShowOfferWallOpportunity(const Placement&, AdSkipGameReason /*reason*/,
                                            const std::string& /*reasonDetail*/ = "") {}
  virtual void SetOnOfferWallLoaded(Callback) {}
  virtual void SetOnOfferWallAvailable(Callback) {}
  virtual void RemoveOnOfferWallAvailable(const Callback&) {}
  virtual void SetOnOfferWallWillShow(WillShowCallback) {}
  virtual void SetOnOfferWallShown(Callback) {}
  virtual void SetOnOfferWallShowFailed(ReasonCallback) {}
  virtual void SetOnOfferWallFinished(Callback) {}

  virtual bool IsAnyAdShowing() const { return false; }
  virtual bool IsFullScreenAdShowing() const { return false; }
  virtual Placement CreatePlacement(const std::string& name, Placement::ExtraData extras = {},
                                    int32_t opportunity = -1) const {
    return {name, opportunity, std::move(extras)};
  }
  virtual void SetPlacementOpportunity(Placement&, int32_t /*opportunity*/) const {}
};

struct IAdsExperimentalApi {
  virtual ~IAdsExperimentalApi() = default;
  virtual void SetOnOfferWallInitSuccess(Engine::Callback<void()>) {}
  virtual void SetOnOfferWallInitFailure(Engine::Callback<void()>) {}
  virtual void SetOnRewardedShownWithInfo(Engine::Callback<void(const ImpressionData&)>) {}
  virtual void SetOnInterstitialShownWithInfo(Engine::Callback<void(const ImpressionData&)>) {}
  virtual void SetOnBannerLoadedWithInfo(Engine::Callback<void(const ImpressionData&)>) {}
  virtual void ClearListeners() {}
  virtual std::string GetAdUnitIdString(AdType /*type*/) const { return ""; }
  virtual void ShowMediationDebugger() {}
};

// A tool that shows developers the state of the ads. If no module registers one, a placeholder only logs a hint.
struct IDebuggerToolService {
  virtual ~IDebuggerToolService() = default;
  virtual void OpenDebuggerTool() = 0;
};
// Opens that tool.
struct IAdsDebuggerApi {
  virtual ~IAdsDebuggerApi() = default;
  virtual void OpenDebugToolMenu() = 0;
};

struct AdsPackage {
  // None until the package has started.
  static inline Engine::Ref<IAdsApi> AdsApi;
  static inline Engine::Ref<IAdsExperimentalApi> AdsExperimentalApi;
  static inline Engine::Ref<IAdsDebuggerApi> DebuggerApi;
  static void Init();
};

}  // namespace Kestrix::Ads
