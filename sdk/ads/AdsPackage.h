#pragma once

#include "engine/core/Callback.h"
#include "sdk/ads/AdsModels.h"

namespace Kestrix::Ads {

// The ads for the game. Before the start has finished nothing shows and nothing is available. Each `SetOn…` replaces
// the callback before, but for `SetOn…Available`, which adds one.
struct IAdsApi {
  using Callback = Engine::Callback<void()>;
  using ReasonCallback = Engine::Callback<void(const std::string& reason)>;
  using WillShowCallback = Engine::Callback<void(const std::string& network, const std::string& creativeId)>;

  virtual ~IAdsApi() = default;
  virtual void Init(bool isDebug) = 0;
  virtual bool IsInitialized() const = 0;
  virtual void SetOnInitializationFinished(Callback callback) = 0;
  virtual void GrantGdprConsent() = 0;
  virtual void RevokeGdprConsent() = 0;

  virtual void LoadAndShowBanner(const Placement& placement, int32_t x, int32_t y) = 0;
  virtual void LoadBanner(const Placement& placement = {"load"}) = 0;
  virtual void ShowBanner(const Placement& placement, int32_t x, int32_t y) = 0;
  virtual void MoveBanner(const Placement& placement, int32_t x, int32_t y) = 0;
  virtual void HideBanner() = 0;
  virtual void FadeInBanner(float animationDuration) = 0;
  virtual void FadeOutBanner(float animationDuration) = 0;
  virtual bool IsBannerAvailable(const Placement& placement) const = 0;
  virtual bool IsBannerEligible(const Placement& placement) const = 0;
  virtual NextOpportunity GetBannerNextOpportunity(const Placement& placement) const = 0;
  virtual bool IsBannerShowing() const = 0;
  virtual bool IsBannerProcessRunning() const = 0;
  virtual void SkipShowBannerOpportunity(const Placement& placement, AdSkipGameReason reason,
                                         const std::string& reasonDetail = "") = 0;
  virtual void SetOnBannerLoaded(Engine::Callback<void(const std::string& network)> callback) = 0;
  virtual void SetOnBannerLoadFailed(ReasonCallback callback) = 0;
  virtual void SetOnBannerWillShow(WillShowCallback callback) = 0;
  virtual void SetOnBannerShown(Callback callback) = 0;
  virtual void SetOnBannerShowFailed(ReasonCallback callback) = 0;
  virtual void SetOnBannerFinished(ReasonCallback callback) = 0;
  virtual int32_t GetBannerWidthPx(bool applyDeviceScaleFactor = true) const = 0;
  virtual int32_t GetBannerHeightPx(bool applyDeviceScaleFactor = true) const = 0;
  virtual int32_t HorizontallyConvertFromDensityIndependentPixels(float dps) const = 0;
  virtual int32_t VerticallyConvertFromDensityIndependentPixels(float dps) const = 0;

  virtual void LoadInterstitial() = 0;
  virtual void ShowInterstitial(const Placement& placement) = 0;
  virtual bool IsInterstitialShowing() const = 0;
  virtual bool IsInterstitialAvailable(const Placement& placement) const = 0;
  virtual bool IsInterstitialEligible(const Placement& placement) const = 0;
  virtual NextOpportunity GetInterstitialNextOpportunity(const Placement& placement) const = 0;
  virtual void SkipLoadInterstitialOpportunity(const std::string& reasonDetail = "") = 0;
  virtual void SkipShowInterstitialOpportunity(const Placement& placement, AdSkipGameReason reason,
                                               const std::string& reasonDetail = "") = 0;
  virtual void SetOnInterstitialLoaded(Callback callback) = 0;
  virtual void SetOnInterstitialAvailable(Callback callback) = 0;
  virtual void RemoveOnInterstitialAvailable(const Callback& callback) = 0;
  virtual void SetOnInterstitialWillShow(WillShowCallback callback) = 0;
  virtual void SetOnInterstitialShown(Callback callback) = 0;
  virtual void SetOnInterstitialShowFailed(ReasonCallback callback) = 0;
  virtual void SetOnInterstitialFinished(Callback callback) = 0;

  virtual void LoadRewarded() = 0;
  virtual void ShowRewarded(const Placement& placement) = 0;
  virtual bool IsRewardedShowing() const = 0;
  virtual bool IsRewardedAvailable(const Placement& placement) const = 0;
  virtual bool IsRewardedEligible(const Placement& placement) const = 0;
  virtual NextOpportunity GetRewardedNextOpportunity(const Placement& placement) const = 0;
  virtual std::vector<RewardOption> GetRewardOptions(const Placement& placement) const = 0;
  virtual void SkipLoadRewardedOpportunity(const std::string& reasonDetail = "") = 0;
  virtual void SkipShowRewardedOpportunity(const Placement& placement, AdSkipGameReason reason,
                                           const std::string& reasonDetail = "") = 0;
  virtual void SetOnRewardedLoaded(Callback callback) = 0;
  virtual void SetOnRewardedAvailable(Callback callback) = 0;
  virtual void RemoveOnRewardedAvailable(const Callback& callback) = 0;
  virtual void SetOnRewardedWillShow(WillShowCallback callback) = 0;
  virtual void SetOnRewardedShown(Callback callback) = 0;
  virtual void SetOnRewardedShowFailed(ReasonCallback callback) = 0;
  virtual void SetOnRewardedReward(Engine::Callback<void(const std::string& commodity, int32_t quantity)> callback) = 0;
  virtual void SetOnRewardedRewardGiven(Engine::Callback<void(const Reward&)> callback) = 0;
  virtual void SetOnRewardedFinished(Callback callback) = 0;

  virtual void LoadOfferWall() = 0;
  virtual void ShowOfferWall(const Placement& placement) = 0;
  virtual bool IsOfferWallShowing() const = 0;
  virtual bool IsOfferWallAvailable(const Placement& placement) const = 0;
  virtual bool IsOfferWallEligible(const Placement& placement) const = 0;
  virtual NextOpportunity GetOfferwallNextOpportunity(const Placement& placement) const = 0;
  virtual void SkipLoadOfferWallOpportunity(const std::string& reasonDetail = "") = 0;
  virtual void SkipShowOfferWallOpportunity(const Placement& placement, AdSkipGameReason reason,
                                            const std::string& reasonDetail = "") = 0;
  virtual void SetOnOfferWallLoaded(Callback callback) = 0;
  virtual void SetOnOfferWallAvailable(Callback callback) = 0;
  virtual void RemoveOnOfferWallAvailable(const Callback& callback) = 0;
  virtual void SetOnOfferWallWillShow(WillShowCallback callback) = 0;
  virtual void SetOnOfferWallShown(Callback callback) = 0;
  virtual void SetOnOfferWallShowFailed(ReasonCallback callback) = 0;
  virtual void SetOnOfferWallFinished(Callback callback) = 0;

  virtual bool IsAnyAdShowing() const = 0;
  virtual bool IsFullScreenAdShowing() const = 0;
  virtual Placement CreatePlacement(const std::string& name, Placement::ExtraData extras = {},
                                    int32_t opportunity = -1) const = 0;
  virtual void SetPlacementOpportunity(Placement& placement, int32_t opportunity) const = 0;
};

struct IAdsExperimentalApi {
  virtual ~IAdsExperimentalApi() = default;
  virtual void SetOnOfferWallInitSuccess(Engine::Callback<void()> callback) = 0;
  virtual void SetOnOfferWallInitFailure(Engine::Callback<void()> callback) = 0;
  virtual void SetOnRewardedShownWithInfo(Engine::Callback<void(const ImpressionData&)> callback) = 0;
  virtual void SetOnInterstitialShownWithInfo(Engine::Callback<void(const ImpressionData&)> callback) = 0;
  virtual void SetOnBannerLoadedWithInfo(Engine::Callback<void(const ImpressionData&)> callback) = 0;
  virtual void ClearListeners() = 0;
  virtual std::string GetAdUnitIdString(AdType type) const = 0;
  virtual void ShowMediationDebugger() = 0;
};

struct IAdsDebuggerApi {
  virtual ~IAdsDebuggerApi() = default;
  virtual void OpenDebugToolMenu() = 0;
};

struct AdsPackage {
  // None until the package has started.
  static inline Engine::Ref<IAdsApi> AdsApi;
  static inline Engine::Ref<IAdsExperimentalApi> AdsExperimentalApi;
  static inline Engine::Ref<IAdsDebuggerApi> DebuggerApi;
  static void Register();
  static void Init();
};

}  // namespace Kestrix::Ads
