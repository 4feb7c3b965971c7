#include "sdk/ads/capping/CappingService.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

void CappingService::Start() { Engine::NotBuilt("CappingService::Start"); }
void CappingService::OnApplicationFocus(bool) { Engine::NotBuilt("CappingService::OnApplicationFocus"); }
bool CappingService::CanDisplay(AdType, const std::string&, const Rules&) {
  Engine::NotBuilt("CappingService::CanDisplay");
}
FrequencyCapping::NextOpportunity CappingService::NextOpportunity(AdType, const std::string&, const Rules&) {
  Engine::NotBuilt("CappingService::NextOpportunity");
}
void CappingService::AddImpression(AdType, const std::string&, const Rules&) {
  Engine::NotBuilt("CappingService::AddImpression");
}

}  // namespace Kestrix::Ads
