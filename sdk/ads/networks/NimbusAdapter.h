#pragma once

#include "sdk/ads/networks/AmazonDemand.h"
#include "sdk/ads/networks/MediatorAdapter.h"
#include "sdk/ads/networks/NetworkLibrary.h"

namespace Kestrix::Ads {

// Nimbus, which bids for each ad in real time.
class NimbusAdapter : public MediatorAdapter {
 public:
  NimbusAdapter(const Ads::UserInfo& userInfo, bool isDebug)
      : MediatorAdapter(DemandConfig::Get(ProviderType::NIMBUS), userInfo, isDebug) {}
  ProviderType GetAdProvider() const override { return ProviderType::NIMBUS; }
  AdMediator GetAdMediator() const override { return AdMediator::NIMBUS; }

  void Init() override;
  void SetDataSharingConsentStatus(bool isGranted) override;
  void SetGdprConsent(bool isGranted) override { Bridge.Call<void>("setNimbusGdprConsent", isGranted); }

  bool IsAvailable(AdType type) const override;
  ImpressionData GetImpressionData(const std::string& impressionJson) const override;
  void Load(AdType type, float floorPrice = 0) override;
  void Show(AdType type, const std::string& placementName, const std::optional<Reward>& reward = {}) override;
  void Dismiss(AdType type) override { Bridge.Call<void>("dismiss" + NameOf(type) + "Nimbus"); }

  void SetBannerLayout(int32_t x, int32_t y, int32_t width, int32_t height, int32_t creativeWidth,
                       int32_t creativeHeight) override;
  void LoadBanner(bool showAutomatically) override;
  void HideBanner() override { Bridge.Call<void>("hideBannerNimbus"); }
  void FadeInBanner(float seconds) override { Bridge.Call<void>("fadeInBannerNimbus", seconds); }
  void FadeOutBanner(float seconds) override { Bridge.Call<void>("fadeOutBannerNimbus", seconds); }

 protected:
  virtual void Start();
  const NetworkLibrary Bridge{"com.kestrix.ads.NimbusBridge"};

 private:
  void SetTiming(AdType type) const;
};

// Nimbus with Amazon as an additional bidder.
class AmazonNimbusAdapter : public NimbusAdapter {
 public:
  using NimbusAdapter::NimbusAdapter;
  static bool ExistsAmazonMediator();

  void SetDataSharingConsentStatus(bool isGranted) override;
  void Load(AdType type, float floorPrice = 0) override;

 private:
  void Start() override;
  AmazonDemand _amazon;
};

}  // namespace Kestrix::Ads
