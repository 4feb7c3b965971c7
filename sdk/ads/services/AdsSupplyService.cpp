#include "sdk/ads/services/AdsSupplyService.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

EligibleResult AdsSupplyService::GetEligibility(AdType, const std::optional<Placement>&) const {
  Engine::NotBuilt("AdsSupplyService::GetEligibility");
}
NextOpportunity AdsSupplyService::GetNextOpportunity(AdType, const std::optional<Placement>&) const {
  Engine::NotBuilt("AdsSupplyService::GetNextOpportunity");
}
void AdsSupplyService::HandleImpression(AdType, const Placement&) {
  Engine::NotBuilt("AdsSupplyService::HandleImpression");
}

}  // namespace Kestrix::Ads
