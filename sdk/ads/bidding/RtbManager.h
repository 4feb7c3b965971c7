#pragma once

#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

class LoadFunnel;

// Whether ads are bid for in real time, beside the main mediator's, and what a bid must reach to be shown in its place.
class RtbManager : public Engine::Object {
 public:
  static constexpr const char* EngineVersion = "2.0.0";

  bool IsRtbEnabled(AdType type) const;
  bool IsAdTypeEnabled(AdType type) const;  // by the bidder's configuration alone
  bool IsPexwoldEnabled() const;            // prices are known
  bool IsProviderInitialized() const;
  bool IsProviderEnabled() const;
  std::optional<int32_t> GetCompetitionsLimit(AdType type) const;  // a bid that has lost more in a row is dropped
  void FetchRtbAdUnitsInfo(const std::string& country);

  std::optional<double> CalculateFloorPrice(const LoadFunnel& mainLoadFunnel) const;  // CPM; none: no bid is asked for
  bool ShouldDisplayRtbAd(const LoadFunnel& rtbLoadFunnel) const;
};

}  // namespace Kestrix::Ads
