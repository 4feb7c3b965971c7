#pragma once

#include "sdk/ads/networks/AmazonDemand.h"
#include "sdk/ads/networks/MaxAdapter.h"

namespace Kestrix::Ads {

// MAX with Amazon as an additional source of ads.
class AmazonMaxAdapter : public MaxAdapter {
 public:
  using MaxAdapter::MaxAdapter;
  static bool ExistsAmazonMediator();

  void Init() override;
  void SetDataSharingConsentStatus(bool isGranted) override;
  void Load(AdType type, float floorPrice = 0) override;
  void SetBannerLayout(int32_t x, int32_t y, int32_t width, int32_t height, int32_t creativeWidth,
                       int32_t creativeHeight) override;
  void LoadBanner(bool showAutomatically) override;
  void HideBanner() override;

 private:
  AmazonDemand _amazon;
};

}  // namespace Kestrix::Ads
