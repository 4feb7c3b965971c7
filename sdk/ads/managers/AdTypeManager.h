#pragma once

#include "sdk/ads/bidding/RtbManager.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/funnels/ShowFunnel.h"
#include "sdk/ads/networks/MediatorAdapter.h"
#include "sdk/ads/services/AdsSupplyService.h"
#include "sdk/ads/services/PlayerShieldService.h"
#include "sdk/ads/services/RetryService.h"

namespace Kestrix::Ads {

// Loads and shows the ads of one type: those of the main mediator, and beside them, if somebody bids in real time, his.
class AdTypeManager : public Engine::Object {
 public:
  // The adapters are those that the repository has for the type. Whoever derives hears of their listeners from
  // Initialize on, which comes right after the construction.
  AdTypeManager(AdType type, RtbManager& rtbManager);
  virtual void Initialize() = 0;

  AdType GetAdType() const { return _type; }
  std::string GetAdUnit() const { return Adapter->GetAdUnit(_type); }
  bool IsAdPlacementEligible(const Placement& placement) const { return GetPlacementEligibility(placement).Eligible; }
  NextOpportunity GetAdNextOpportunity(const Placement& placement) const;
  bool IsInShowingProcess() const { return ShowFunnel->IsInShowingProcess(); }

  // A chance that is not taken is told all the same; the present load and show stay as they are.
  void SkipLoadOpportunity(const std::string& reason, const std::string& reasonDetail = "") const;
  void SkipShowOpportunity(const Placement& placement, const std::string& reason,
                           const std::string& reasonDetail = "") const;

 protected:
  EligibleResult GetPlacementEligibility(const std::optional<Placement>& placement = {}) const;
  void RecordImpression();

  bool IsAdTypeEnabled() const { return Adapter->DemandConfig.IsAdTypeEnabled(_type); }  // by the main mediator
  bool IsRtbEnabled() const { return RtbAdapter && RtbManager.IsRtbEnabled(_type); }
  bool ShouldTrackRtbDemandConfigDisabled() const;
  bool IsRtbFunnel(const Funnel& funnel) const { return RtbAdapter && funnel.Mediator == RtbAdapter->GetAdMediator(); }

  bool IsPlayerShieldEnabled() const;
  std::string GetPlayerShieldSkipReasonDetail() const;  // which rule keeps the ads away

  std::shared_ptr<LoadFunnel> CreateLoadFunnel() const;
  std::shared_ptr<LoadFunnel> CreateRtbLoadFunnel() const;

  const Engine::Ref<MediatorAdapter> Adapter, RtbAdapter;  // nobody bids for some types
  Ads::RtbManager& RtbManager;
  AdsSupplyService& SupplyService = KestrixServiceFactory::GetService<AdsSupplyService>();
  PlayerShieldService& ShieldService = KestrixServiceFactory::GetService<PlayerShieldService>();
  Ads::RetryService& RetryService = KestrixServiceFactory::GetService<Ads::RetryService>();

  // The present ones, or the last. Each further load and show gets a new one.
  std::shared_ptr<LoadFunnel> MainLoadFunnel, RtbLoadFunnel;
  std::shared_ptr<Ads::ShowFunnel> ShowFunnel;

 private:
  const AdType _type;
};

}  // namespace Kestrix::Ads
