#pragma once

#include "sdk/ads/AdsPackage.h"

namespace Kestrix::Ads {

// An ads API that never starts, has no ads and sends no events. Tests derive from it and override what they need.
struct SilentAdsApi : Engine::Object, IAdsApi, IAdsExperimentalApi {};

}  // namespace Kestrix::Ads
