#include "sdk/ads/config/AdsSupplyConfig.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

bool AdsSupplyConfig::GetAdsEnabled(AdType) { Engine::NotBuilt("AdsSupplyConfig::GetAdsEnabled"); }
ConfigSource AdsSupplyConfig::GetAdsEnabledSource(AdType) { Engine::NotBuilt("AdsSupplyConfig::GetAdsEnabledSource"); }
SupplyConfig AdsSupplyConfig::GetSupplyConfig(AdType, const std::optional<Placement>&) {
  Engine::NotBuilt("AdsSupplyConfig::GetSupplyConfig");
}
ConfigSource AdsSupplyConfig::GetSupplyConfigSource(AdType, const std::optional<Placement>&) {
  Engine::NotBuilt("AdsSupplyConfig::GetSupplyConfigSource");
}

}  // namespace Kestrix::Ads
