#pragma once

#include "sdk/ads/bidding/RtbManager.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/funnels/ShowFunnel.h"
#include "sdk/ads/networks/MediatorAdapter.h"
#include "sdk/ads/services/AdsSupplyService.h"
#include "sdk/ads/services/PlayerShieldService.h"

namespace Kestrix::Ads {

// The reason why an ad isn't loaded or shown: the name of an AdSkipReason, or a reason of the game.
struct Refusal {
  Refusal(std::string reason, std::string detail = "") : Reason(std::move(reason)), Detail(std::move(detail)) {}
  Refusal(AdSkipReason reason, std::string detail = "") : Refusal(Engine::EnumName(reason), std::move(detail)) {}
  std::string Reason, Detail;
};

struct AdAttribute {
  std::string Name, Value;
};

// Loads and shows the ads of one type, from the main mediator and from a network that bids in real time.
class AdTypeManager : public Engine::Object {
 public:
  AdTypeManager(AdType type, RtbManager& rtbManager);

  AdType GetAdType() const { return _type; }
  std::string GetAdUnit() const { return Main.Adapter->GetAdUnit(_type); }
  bool IsAdPlacementEligible(const Placement& placement) const;
  NextOpportunity GetAdNextOpportunity(const Placement& placement) const;
  bool IsInShowingProcess() const { return CurrentShow->IsInShowingProcess(); }
  std::vector<AdAttribute> LastAdInfo() const;  // of the current or last ad

  // Reports an unused opportunity to the analytics; the current load and show aren't affected.
  void SkipLoadOpportunity(const Refusal& refusal) const;
  void SkipShowOpportunity(const Placement& placement, const Refusal& refusal) const;

 protected:
  // One of the two sources of ads: the main mediator or the bidding network. A network's report applies to the last
  // load and the last show of its own source.
  struct AdSource {
    AdSource(AdType type, Engine::Ref<MediatorAdapter> adapter);
    bool IsLoading() const { return Load->Status() == LoadFunnel::LoadStatus::LOADING; }

    const Engine::Ref<MediatorAdapter> Adapter;  // empty for the bidding network if it doesn't support the type
    const AdMediator Mediator;
    std::shared_ptr<LoadFunnel> Load;
    std::shared_ptr<ShowFunnel> Show;
  };
  void BeginLoad(AdSource& source, std::optional<double> floorPrice = {}, bool isRefresh = false);
  void BeginShow(AdSource& source, const Placement& placement, bool isRefresh = false);
  void RecordImpression();
  // An exception of the network's library counts as a failed load or show.
  void RequestLoad(const AdSource& source, const std::function<void(MediatorAdapter&)>& request) const;
  void RequestShow(const AdSource& source, const std::function<void(MediatorAdapter&)>& request) const;

  // Returns why the publisher's rules forbid an ad: the player is shielded, or the placement isn't allowed. Without a
  // placement, it applies to loading.
  std::optional<Refusal> FindRefusal(bool isShielded, const std::optional<Placement>& placement = {}) const;
  bool IsPlayerShieldEnabled() const;
  Refusal RefusalOfShield() const;
  bool IsEnabled(const AdSource& source) const;
  bool IsRtbEnabled() const { return Rtb.Adapter && RtbManager.IsRtbEnabled(_type); }
  bool ShouldTrackRtbDemandConfigDisabled() const;

  // Creates a listener for the reports of this source's network.
  template <class Manager>
  Engine::Callback<void(std::string)> MakeListener(void (Manager::*handle)(AdSource&, const std::string&),
                                                   AdSource& source) {
    return Engine::Bind(this, [manager = static_cast<Manager*>(this), handle, &source](const std::string& report) {
      (manager->*handle)(source, report);
    });
  }

  AdSource Main, Rtb;
  std::shared_ptr<ShowFunnel> CurrentShow;  // the latest one of both sources
  Ads::RtbManager& RtbManager;
  AdsSupplyService& SupplyService = KestrixServiceFactory::GetService<AdsSupplyService>();
  PlayerShieldService& ShieldService = KestrixServiceFactory::GetService<PlayerShieldService>();

 private:
  const AdType _type;
};

}  // namespace Kestrix::Ads
