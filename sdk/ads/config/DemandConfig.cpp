#include "sdk/ads/config/DemandConfig.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

bool GeneralDemandConfig::IsValid() const { Engine::NotBuilt("GeneralDemandConfig::IsValid"); }
bool AdTypeDemandConfig::IsValid() const { Engine::NotBuilt("AdTypeDemandConfig::IsValid"); }
std::string AdTypeDemandConfig::GetAdUnit() const { Engine::NotBuilt("AdTypeDemandConfig::GetAdUnit"); }

bool DemandConfig::IsProviderEnabled() const { Engine::NotBuilt("DemandConfig::IsProviderEnabled"); }
bool DemandConfig::IsProviderEnabled(const std::vector<AdType>&) const {
  Engine::NotBuilt("DemandConfig::IsProviderEnabled");
}
bool DemandConfig::IsAdTypeEnabled(AdType) const { Engine::NotBuilt("DemandConfig::IsAdTypeEnabled"); }
bool DemandConfig::IsAdTypeConfigServedByAmazonProvider(AdType, ProviderType) const {
  Engine::NotBuilt("DemandConfig::IsAdTypeConfigServedByAmazonProvider");
}
AdTypeDemandConfig DemandConfig::ConfigOf(AdType) const { Engine::NotBuilt("DemandConfig::ConfigOf"); }
DemandConfig DemandConfig::Get(ProviderType) { Engine::NotBuilt("DemandConfig::Get"); }
std::string DemandConfig::GetTrackingInfo() { Engine::NotBuilt("DemandConfig::GetTrackingInfo"); }

}  // namespace Kestrix::Ads
