#include "sdk/ads/networks/AmazonMaxAdapter.h"

namespace Kestrix::Ads {

bool AmazonMaxAdapter::ExistsAmazonMediator() {
  return NetworkLibrary("com.brisomi.sdk.ads.max.MaxBridge").Call<bool>("existsAmazonMaxMediator");
}

void AmazonMaxAdapter::Init() {
  NetworkListeners& listeners = Listeners();
  SetEventListeners(
      "com.kestrix.ads.networks.amazon.AmazonMaxMediator",
      {{"Interstitial", &listeners.Interstitial}, {"Rewarded", &listeners.Rewarded}, {"Banner", &listeners.Banner}});
  Bridge.Call<void>("initAmazonMax", _amazon.ApiKey(), IsDebug);
  MaxAdapter::Init();
}

void AmazonMaxAdapter::SetDataSharingConsentStatus(bool isGranted) {
  MaxAdapter::SetDataSharingConsentStatus(isGranted);
  Bridge.Call<void>("setDataSharingConsentStatusAmazonMax", PrivacyText(isGranted));
}

void AmazonMaxAdapter::Load(AdType type, float floorPrice) {
  if (_amazon.IsAgeRestricted()) return MaxAdapter::Load(type, floorPrice);
  bool isPresent =
      Bridge.CallOrThrow<bool>("load" + NameOf(type) + "AmazonMax", GetAdUnit(type), _amazon.SlotUuid(type));
  if (!isPresent) ReportMissingLibrary(type, "Amazon");
}

// ---- Banners

void AmazonMaxAdapter::SetBannerLayout(int32_t x, int32_t y, int32_t width, int32_t height, int32_t creativeWidth,
                                       int32_t creativeHeight) {
  if (_amazon.IsAgeRestricted()) {
    return MaxAdapter::SetBannerLayout(x, y, width, height, creativeWidth, creativeHeight);
  }
  Bridge.Call<void>("setBannerLayoutAmazonMax", x, y, width, height, creativeWidth, creativeHeight);
}
void AmazonMaxAdapter::LoadBanner(bool showAutomatically) {
  if (_amazon.IsAgeRestricted()) return MaxAdapter::LoadBanner(showAutomatically);
  bool isPresent = Bridge.CallOrThrow<bool>("loadBannerAmazonMax", GetAdUnit(AdType::BANNER),
                                            _amazon.SlotUuid(AdType::BANNER), showAutomatically);
  if (!isPresent) ReportMissingLibrary(AdType::BANNER, "Amazon");
}
void AmazonMaxAdapter::HideBanner() {
  if (_amazon.IsAgeRestricted()) return MaxAdapter::HideBanner();
  Bridge.Call<void>("hideBannerAmazonMax");
}

}  // namespace Kestrix::Ads
