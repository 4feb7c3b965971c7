#include "sdk/analytics/AnalyticsConfig.h"

namespace Kestrix::Analytics {

DESCRIBE(AnalyticsConfig, Engine::DataAsset, EventPipelineEnabled, _registerAlternativeUrls, _eventsAlternativeUrls);

}  // namespace Kestrix::Analytics
