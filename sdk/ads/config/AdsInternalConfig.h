#pragma once

#include "sdk/ads/config/AdsDynamicRemoteConfig.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/RetryEngine.h"

namespace Kestrix::Ads {

// Settings of the service that provides the prices of the main mediator's ads.
struct PexwoldConfig {
  bool PexwoldEnabled = false;
  std::string PexwoldAuthToken, PexwoldSignatureSecret;
  int32_t PexwoldRequestTimeoutSeconds = 5, PexwoldCacheRefreshIntervalHours = 8;
};

// Internal ad settings, each with its default; in seconds unless the name says otherwise.
struct AdsInternalConfig {
  static bool ShouldForceGDPRConsent() { return Get("should_force_GDPR", false); }
  static bool ShouldForwardPlacementToMediator() { return Get("should_forward_placement_mediator", true); }
  static PexwoldConfig GetPexwoldConfig();
  static std::string GetAdmobAppId() { return Get("admob_app_id", std::string()); }
  static double GetNimbusTimeout(AdType type) { return Get("nimbus_timeout_seconds", 5.0, {type}); }
  static double GetNimbusCloseButtonDelaySeconds(AdType type) { return Get("nimbus_close_delay_seconds", 5.0, {type}); }
  static int32_t GetNimbusMinVideoDurationSeconds(AdType type) {
    return Get("nimbus_min_video_duration_seconds", 15, {type});
  }
  static int32_t GetNimbusMaxVideoDurationSeconds(AdType type) {
    return Get("nimbus_max_video_duration_seconds", 30, {type});
  }
  static double GetRtbExtraPaddingPercent(AdType type, const std::string& adUnitId, const std::string& network) {
    return Get("rtb_extra_padding_percent", 0.0, {.Type = type, .AdUnitId = adUnitId, .Network = network});
  }
  static RetryPolicy GetRetryPolicy(AdType type, AdMediator mediator);  // for loads

  // If the end of an interstitial or a rewarded ad isn't reported, the ad counts as dismissed after this time and the
  // extra delay. Negative: never.
  static double GetFullscreenAdArtificialDismissDelaySeconds(AdType type, AdMediator mediator) {
    double otherwise = mediator == AdMediator::NIMBUS ? 60 : 5;
    return Get("fullscreen_artificial_dismiss_delay_seconds", otherwise, {type, mediator});
  }
  static double GetCheckFullscreenAdVisibleInNativeSeconds(AdType type, AdMediator mediator) {
    return Get("check_fullscreen_ad_visible_native_seconds", -1.0, {type, mediator});
  }
  static double GetFullscreenAdArtificialDismissExtraDelaySeconds(AdType type, AdMediator mediator) {
    return Get("fullscreen_artificial_dismiss_extra_delay_seconds", 5.0, {type, mediator});
  }
  static double GetInitDelaySeconds(AdType type) { return Get("init_delay_seconds", 0.0, {type}); }
  static std::vector<std::string> GetEventsMandatory(const std::vector<std::string>& otherwise);
  static double GetEventsSamplingRatio(double otherwise) { return Get("events_sampling_ratio", otherwise); }

 private:
  static std::string ConfigType() { return "AdsConfig-" + NativeInfo::GetPlatform(); }
  static auto GetProperty(const char* key, const ConfigFilter& filter = {}) {
    return AdsDynamicRemoteConfig::GetProperty(ConfigType(), key, filter);
  }
  template <class T>
  static T Get(const char* key, T otherwise, const ConfigFilter& filter = {}) {
    return AdsDynamicRemoteConfig::Get(ConfigType(), key, otherwise, filter);
  }
};

}  // namespace Kestrix::Ads
