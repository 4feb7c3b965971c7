#pragma once

#include "sdk/core/ConfigAsset.h"
#include "sdk/core/RemoteSettings.h"

namespace Kestrix::Attribution {

// Settings of a build, used unless the publisher has sent others.
struct AttributionConfig : ConfigAsset<AttributionConfig> {
  int32_t DynamicConfigCacheMinutes() const { return _dynamicConfigCacheMinutes; }
  bool ClientEventForwarderEnabled() const { return _clientEventForwarderEnabled; }

 private:
  int32_t _dynamicConfigCacheMinutes = 720;
  bool _clientEventForwarderEnabled = false;
  DESCRIBED(AttributionConfig)
};

struct AttributionStaticRemoteConfig : RemoteSettings {
  RemoteValue<int32_t> DynamicConfigCacheMinutes{this, AttributionConfig::GetConfig().DynamicConfigCacheMinutes(),
                                                 "attribution_config/dynamic_config_cache_minutes",
                                                 "Brisomi.Attribution.DynamicConfigCacheMinutes"};
  // A flag, stored as 0 or 1. Changes take effect at the next start.
  RemoteValue<int32_t> ClientEventForwarderEnabled{this, AttributionConfig::GetConfig().ClientEventForwarderEnabled(),
                                                   "attribution_config/client_event_forwarder_enabled",
                                                   "Brisomi.Attribution.ClientEventForwarderEnabled"};
};

}  // namespace Kestrix::Attribution
