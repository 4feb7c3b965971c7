/*
 * Holds the ad settings built into the game and a remote value that can replace one of them, the
 * cache time of the dynamic configuration.
 */
#pragma once

#include "sdk/core/ConfigAsset.h"
#include "sdk/core/RemoteSettings.h"

namespace Kestrix::Ads {

// The ad settings of a build.
struct AdsConfig : ConfigAsset<AdsConfig> {
  int32_t DynamicConfigCacheMinutes() const { return _dynamicConfigCacheMinutes; }
  float AdsEventsSamplingRatio() const { return _adsEventsSamplingRatio; }
  const std::vector<std::string>& AdsEventsMandatory() const { return _adsEventsMandatory; }

 private:
  int32_t _dynamicConfigCacheMinutes = 60;
  // At 0.25 this is one session in four.
  float _adsEventsSamplingRatio = 1;  // share of the sessions that send all events
  std::vector<std::string> _adsEventsMandatory = {"sys.ad_will_display", "sys.ad_display_failed"};
  DESCRIBED(AdsConfig)
};

struct AdsStaticRemoteConfig : RemoteSettings {
  // The built-in time is the default. It is read when the struct is created, so the asset must be
  // available by then.
  RemoteValue<int32_t> DynamicConfigCacheMinutes{this, AdsConfig::GetConfig().DynamicConfigCacheMinutes(),
                                                 "ads_config/dynamic_config_cache_minutes",
                                                 "Brisomi.Ads.DynamicConfigCacheMinutes"};
};

}  // namespace Kestrix::Ads
