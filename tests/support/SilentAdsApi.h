#pragma once

#include "sdk/ads/AdsPackage.h"

namespace Kestrix::Ads {

// Never starts, has no ads and tells nobody. A test derives from it what it wants to see.
struct SilentAdsApi : Engine::Object, IAdsApi, IAdsExperimentalApi {};

}  // namespace Kestrix::Ads
