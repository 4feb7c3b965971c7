#pragma once

#include "sdk/core/ConfigAsset.h"

namespace Kestrix::Analytics {

// The analytics settings of a build.
struct AnalyticsConfig : ConfigAsset<AnalyticsConfig> {
  bool EventPipelineEnabled = false;  // true: rules and other processors receive the game's events
  std::vector<std::string> _registerAlternativeUrls, _eventsAlternativeUrls;  // alternative addresses of the collector
  DESCRIBED(AnalyticsConfig)
};

}  // namespace Kestrix::Analytics
