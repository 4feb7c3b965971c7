#pragma once

#include "sdk/ads/bidding/RtbAdUnitsLoader.h"
#include "sdk/ads/config/DemandConfig.h"

namespace Kestrix::Ads {

class LoadFunnel;
class ProviderManager;

// Decides whether a second network bids for ads in real time, and which price a bid needs to replace the main
// mediator's ad. Created after the adapters.
class RtbManager : public Engine::Object {
 public:
  static constexpr const char* EngineVersion = "2.0.0";

  RtbManager();
  bool IsRtbEnabled(AdType type) const;
  bool IsAdTypeEnabled(AdType type) const { return _nimbusDemandConfig.IsAdTypeEnabled(type); }  // by the configuration
  bool IsPexwoldEnabled() const;  // true if the prices of the main mediator's ads are requested
  bool IsProviderInitialized() const;
  bool IsProviderEnabled() const { return _nimbusDemandConfig.IsProviderEnabled(); }
  std::optional<int32_t> GetCompetitionsLimit(AdType type) const;  // a bid that has lost more in a row is dropped
  void FetchRtbAdUnitsInfo(const std::string& country);

  std::optional<double> CalculateFloorPrice(const LoadFunnel& mainLoadFunnel) const;  // CPM; empty: no bid is requested
  bool ShouldDisplayRtbAd(const LoadFunnel& rtbLoadFunnel) const;

 private:
  const LineItem* FindLineItem(const LoadFunnel& mainLoadFunnel) const;
  std::optional<double> GetBaseCpm(const LoadFunnel& mainLoadFunnel) const;
  double GetPaddingPercent(AdType type, double baseCpm) const;
  double GetExtraPaddingPercent(const LoadFunnel& mainLoadFunnel) const;

  const DemandConfig _nimbusDemandConfig = DemandConfig::Get(ProviderType::NIMBUS);
  const DemandConfig _maxDemandConfig = DemandConfig::Get(ProviderType::MAX);
  const PexwoldConfig _pexwoldConfig = AdsInternalConfig::GetPexwoldConfig();
  const Engine::Ref<ProviderManager> _rtbProvider;
  RtbAdUnitsLoader _rtbAdUnitsLoader{_pexwoldConfig};
};

}  // namespace Kestrix::Ads
