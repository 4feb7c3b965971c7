#include "sdk/ads/networks/NimbusAdapter.h"

#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/ads/networks/NetworkImpressions.h"

namespace Kestrix::Ads {

// ---- The start

void NimbusAdapter::Init() {
  Start();
  SetTiming(AdType::INTERSTITIAL);
  SetTiming(AdType::REWARDED);
}

void NimbusAdapter::Start() {
  NetworkListeners& listeners = Listeners();
  SetEventListeners("com.kestrix.ads.networks.nimbus.NimbusMediator", {{"Mediator", &listeners.Mediator},
                                                                       {"Interstitial", &listeners.Interstitial},
                                                                       {"Rewarded", &listeners.Rewarded},
                                                                       {"Banner", &listeners.Banner}});
  const GeneralDemandConfig& keys = DemandConfig.General;
  if (!Bridge.Call<bool>("initNimbus", keys.PublisherKey, keys.ApiKey, IsDebug)) {
    listeners.Mediator.OnInitializationFailure("");
  }
}

void NimbusAdapter::SetTiming(AdType type) const {
  std::string set = "setNimbus" + NameOf(type);
  Bridge.Call<void>(set + "LoadTimeOut", AdsInternalConfig::GetNimbusTimeout(type));
  Bridge.Call<void>(set + "CloseButtonDelay", AdsInternalConfig::GetNimbusCloseButtonDelaySeconds(type));
  Bridge.Call<void>(set + "VideoDuration", AdsInternalConfig::GetNimbusMinVideoDurationSeconds(type),
                    AdsInternalConfig::GetNimbusMaxVideoDurationSeconds(type));
}

void NimbusAdapter::SetDataSharingConsentStatus(bool isGranted) {
  Bridge.Call<void>("setDataSharingConsentStatusNimbus", PrivacyText(isGranted));
}

// ---- Ads

static std::string LowerCaseName(AdType type) { return Engine::ToLower(Engine::EnumName(type)); }

// Nimbus doesn't report whether a banner is available.
bool NimbusAdapter::IsAvailable(AdType type) const {
  return type != AdType::BANNER && Bridge.Call<bool>("is" + NameOf(type) + "AvailableNimbus");
}
ImpressionData NimbusAdapter::GetImpressionData(const std::string& impressionJson) const {
  return NetworkImpressions::ReadNimbus(impressionJson);
}

void NimbusAdapter::Load(AdType type, float floorPrice) {
  bool isPresent = Bridge.CallOrThrow<bool>("load" + NameOf(type) + "Nimbus", LowerCaseName(type), floorPrice);
  if (!isPresent) ReportMissingLibrary(type, "Nimbus");
}
void NimbusAdapter::Show(AdType type, const std::string&, const std::optional<Reward>&) {
  Bridge.CallOrThrow<void>("show" + NameOf(type) + "Nimbus");
}

void NimbusAdapter::SetBannerLayout(int32_t x, int32_t y, int32_t width, int32_t height, int32_t, int32_t) {
  Bridge.Call<void>("setBannerLayoutNimbus", x, y, width, height);
}
void NimbusAdapter::LoadBanner(bool) {
  if (!Bridge.CallOrThrow<bool>("loadBannerNimbus", LowerCaseName(AdType::BANNER)))
    ReportMissingLibrary(AdType::BANNER, "Nimbus");
}

// ---- With Amazon

bool AmazonNimbusAdapter::ExistsAmazonMediator() {
  return NetworkLibrary("com.kestrix.ads.NimbusBridge").Call<bool>("existsAmazonNimbusMediator");
}

void AmazonNimbusAdapter::Start() {
  NetworkListeners& listeners = Listeners();
  SetEventListeners("com.kestrix.ads.networks.amazon.AmazonNimbusMediator",
                    {{"Interstitial", &listeners.Interstitial}, {"Rewarded", &listeners.Rewarded}});
  NimbusAdapter::Start();
  Bridge.Call<void>("initAmazonNimbus", _amazon.ApiKey(), IsDebug);
}

void AmazonNimbusAdapter::SetDataSharingConsentStatus(bool isGranted) {
  NimbusAdapter::SetDataSharingConsentStatus(isGranted);
  Bridge.Call<void>("setDataSharingConsentStatusAmazonNimbus", PrivacyText(isGranted));
}

void AmazonNimbusAdapter::Load(AdType type, float floorPrice) {
  if (_amazon.IsAgeRestricted()) return NimbusAdapter::Load(type, floorPrice);
  bool isPresent = Bridge.CallOrThrow<bool>("load" + NameOf(type) + "AmazonNimbus", LowerCaseName(type),
                                            _amazon.SlotUuid(type), floorPrice);
  if (!isPresent) ReportMissingLibrary(type, "Amazon");
}

}  // namespace Kestrix::Ads
