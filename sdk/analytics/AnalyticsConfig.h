#pragma once

#include "sdk/core/ConfigAsset.h"

namespace Kestrix::Analytics {

// What a build settles for its analytics.
struct AnalyticsConfig : ConfigAsset<AnalyticsConfig> {
  bool EventPipelineEnabled = false;  // whether rules and other processors see the game's events
  std::vector<std::string> _registerAlternativeUrls, _eventsAlternativeUrls;  // where the collector may be, too
  DESCRIBED(AnalyticsConfig)
};

}  // namespace Kestrix::Analytics
