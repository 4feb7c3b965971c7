#pragma once

#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

class CappingService;

struct EligibleResult {
  bool Eligible = true;
  std::string Reason;  // the name of an AdSkipReason
};

// Whether the publisher allows an ad now: of this type, at this place, at this chance, so soon after the last one.
class AdsSupplyService : public Engine::Object {
 public:
  AdsSupplyService();
  // Without a placement: whether one may be loaded.
  EligibleResult GetEligibility(AdType type, const std::optional<Placement>& placement = {}) const;
  NextOpportunity GetNextOpportunity(AdType type, const std::optional<Placement>& placement) const;
  void HandleImpression(AdType type, const Placement& placement);

 private:
  CappingService& _cappingService;
};

}  // namespace Kestrix::Ads
