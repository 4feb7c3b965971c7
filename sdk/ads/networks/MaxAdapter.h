#pragma once

#include "sdk/ads/networks/MediatorAdapter.h"
#include "sdk/ads/networks/NetworkLibrary.h"

namespace Kestrix::Ads {

// AppLovin MAX, the main mediator: banners, interstitials and rewarded ads of many networks.
class MaxAdapter : public MediatorAdapter {
 public:
  MaxAdapter(const Ads::UserInfo& userInfo, bool isDebug)
      : MediatorAdapter(DemandConfig::Get(ProviderType::MAX), userInfo, isDebug) {}
  ProviderType GetAdProvider() const override { return ProviderType::MAX; }
  AdMediator GetAdMediator() const override { return AdMediator::MAX; }

  void Init() override;
  void SetUserInfo(const Ads::UserInfo& userInfo) override;
  void SetDataSharingConsentStatus(bool isGranted) override;
  void SetGdprConsent(bool isGranted) override;
  GdprConsentStatus GetGdprConsentStatus() const override;
  std::string GetCountry() const override { return Bridge.Call<std::string>("getCountry"); }
  void ShowMediationDebugger() override { Bridge.Call<void>("showMaxMediationDebugger"); }

  std::string GetAdUnit(AdType type) const override { return DemandConfig.ConfigOf(type).GetAdUnit(); }
  bool IsAvailable(AdType type) const override;
  ImpressionData GetImpressionData(const std::string& impressionJson) const override;
  void Load(AdType type, float floorPrice = 0) override;
  void Show(AdType type, const std::string& placementName, const std::optional<Reward>& reward = {}) override;

  void SetBannerLayout(int32_t x, int32_t y, int32_t width, int32_t height, int32_t creativeWidth,
                       int32_t creativeHeight) override;
  void SetBannerPlacement(const std::string& placementName) override;
  void LoadBanner(bool showAutomatically) override;
  void ShowBanner() override;
  void HideBanner() override { Bridge.Call<void>("hideBannerMax"); }
  void FadeInBanner(float seconds) override { Bridge.Call<void>("fadeInBannerMax", seconds); }
  void FadeOutBanner(float seconds) override { Bridge.Call<void>("fadeOutBannerMax", seconds); }

 protected:
  const NetworkLibrary Bridge{"com.brisomi.sdk.ads.max.MaxBridge"};

 private:
  std::string EncodedUserInfo() const;
};

}  // namespace Kestrix::Ads
