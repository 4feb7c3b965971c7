#pragma once

#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

class CappingService;

struct EligibleResult {
  bool Eligible = true;
  std::string Reason;  // the name of an AdSkipReason
};

// Decides whether the publisher's rules allow an ad now: by its type, its placement, the opportunity, and how often
// such ads were shown.
class AdsSupplyService : public Engine::Object {
 public:
  AdsSupplyService();
  // Without a placement, it applies to loading an ad.
  EligibleResult GetEligibility(AdType type, const std::optional<Placement>& placement = {}) const;
  NextOpportunity GetNextOpportunity(AdType type, const std::optional<Placement>& placement) const;
  void HandleImpression(AdType type, const Placement& placement);

 private:
  CappingService& _cappingService;
};

}  // namespace Kestrix::Ads
