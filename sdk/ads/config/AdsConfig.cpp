/*
 * Describes the fields of AdsConfig to the engine as a data asset.
 */
#include "sdk/ads/config/AdsConfig.h"

namespace Kestrix::Ads {

DESCRIBE(AdsConfig, Engine::DataAsset, _dynamicConfigCacheMinutes, _adsEventsSamplingRatio, _adsEventsMandatory);

}  // namespace Kestrix::Ads
