#include "sdk/ads/services/AdsSupplyService.h"

#include "sdk/ads/capping/CappingService.h"
#include "sdk/ads/config/AdsSupplyConfig.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

AdsSupplyService::AdsSupplyService() : _cappingService(KestrixServiceFactory::GetService<CappingService>()) {}

// True if the publisher's settings exclude this opportunity of a placement. They may list the allowed ones, such as the
// second and the fifth, or allow one in three, beginning with the first.
static bool IsExcluded(int32_t opportunity, const SupplyConfig& supply) {
  if (opportunity < 1) return false;
  bool isListed = supply.Opportunities.empty() || std::ranges::count(supply.Opportunities, opportunity) > 0;
  int32_t perAd = supply.OpportunitiesPerAd.value_or(0);
  return !isListed || (perAd >= 1 && (opportunity - 1) % perAd != 0);
}

// Returns why the settings forbid an ad, without regard to the capping rules.
static std::optional<AdSkipReason> FindObstacle(AdType type, const std::optional<Placement>& placement,
                                                const SupplyConfig& supply) {
  if (!AdsSupplyConfig::GetAdsEnabled(type) || !supply.Enabled) return AdSkipReason::AD_DISABLED;
  if (placement && IsExcluded(placement->Opportunity, supply)) return AdSkipReason::EXCLUDED_OPPORTUNITY;
  return {};
}

EligibleResult AdsSupplyService::GetEligibility(AdType type, const std::optional<Placement>& placement) const {
  const SupplyConfig supply = AdsSupplyConfig::GetSupplyConfig(type, placement);
  auto obstacle = FindObstacle(type, placement, supply);
  if (!obstacle && placement && !_cappingService.CanDisplay(type, placement->Primary, supply.CappingRules)) {
    obstacle = AdSkipReason::CAPPING_RULE;
  }
  return obstacle ? EligibleResult{false, Engine::EnumName(*obstacle)} : EligibleResult();
}

NextOpportunity AdsSupplyService::GetNextOpportunity(AdType type, const std::optional<Placement>& placement) const {
  const SupplyConfig supply = AdsSupplyConfig::GetSupplyConfig(type, placement);
  if (!placement || FindObstacle(type, placement, supply)) return {};
  return NextOpportunity(_cappingService.NextOpportunity(type, placement->Primary, supply.CappingRules));
}

void AdsSupplyService::HandleImpression(AdType type, const Placement& placement) {
  const SupplyConfig supply = AdsSupplyConfig::GetSupplyConfig(type, placement);
  _cappingService.AddImpression(type, placement.Primary, supply.CappingRules);
}

}  // namespace Kestrix::Ads
