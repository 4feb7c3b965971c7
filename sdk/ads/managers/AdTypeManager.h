#pragma once

#include "sdk/ads/bidding/RtbManager.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/funnels/ShowFunnel.h"
#include "sdk/ads/networks/MediatorAdapter.h"
#include "sdk/ads/services/AdsSupplyService.h"
#include "sdk/ads/services/PlayerShieldService.h"

namespace Kestrix::Ads {

// Why an ad is not loaded or not shown: the name of an AdSkipReason, or of one of the game's own.
struct Refusal {
  Refusal(std::string reason, std::string detail = "") : Reason(std::move(reason)), Detail(std::move(detail)) {}
  Refusal(AdSkipReason reason, std::string detail = "") : Refusal(Engine::EnumName(reason), std::move(detail)) {}
  std::string Reason, Detail;
};

struct AdAttribute {
  std::string Name, Value;
};

// Loads and shows the ads of one type: those of the main mediator and, beside them, those of a network that bids in
// real time.
class AdTypeManager : public Engine::Object {
 public:
  AdTypeManager(AdType type, RtbManager& rtbManager);

  AdType GetAdType() const { return _type; }
  std::string GetAdUnit() const { return Main.Adapter->GetAdUnit(_type); }
  bool IsAdPlacementEligible(const Placement& placement) const;
  NextOpportunity GetAdNextOpportunity(const Placement& placement) const;
  bool IsInShowingProcess() const { return CurrentShow->IsInShowingProcess(); }
  std::vector<AdAttribute> LastAdInfo() const;  // of the ad that is shown now, or was last

  // The analytics hear of a chance that is not taken; the present load and show stay as they are.
  void SkipLoadOpportunity(const Refusal& refusal) const;
  void SkipShowOpportunity(const Placement& placement, const Refusal& refusal) const;

 protected:
  // One of the two roads to an ad: by the main mediator or by the bidding network. What a network reports belongs to
  // the last load and the last show on its own road.
  struct Road {
    Road(AdType type, Engine::Ref<MediatorAdapter> adapter);
    bool IsLoading() const { return Load->Status() == LoadFunnel::LoadStatus::LOADING; }

    const Engine::Ref<MediatorAdapter> Adapter;  // missing on the bidding road for types that no network bids for
    const AdMediator Mediator;
    std::shared_ptr<LoadFunnel> Load;
    std::shared_ptr<ShowFunnel> Show;
  };
  void BeginLoad(Road& road, std::optional<double> floorPrice = {}, bool isRefresh = false);
  void BeginShow(Road& road, const Placement& placement, bool isRefresh = false);
  void RecordImpression();
  // An exception of the network's library counts as a failed load or show.
  void AskToLoad(const Road& road, const std::function<void(MediatorAdapter&)>& question) const;
  void AskToShow(const Road& road, const std::function<void(MediatorAdapter&)>& question) const;

  // Why the publisher allows no ad: the player is shielded, or the placement's rules forbid it. Without a placement:
  // why none may be loaded.
  std::optional<Refusal> FindRefusal(bool isShielded, const std::optional<Placement>& placement = {}) const;
  bool IsPlayerShieldEnabled() const;
  Refusal RefusalOfShield() const;
  bool IsEnabled(const Road& road) const;
  bool IsRtbEnabled() const { return Rtb.Adapter && RtbManager.IsRtbEnabled(_type); }
  bool ShouldTrackRtbDemandConfigDisabled() const;

  // A listener for what a network tells on this road.
  template <class Manager>
  Engine::Callback<void(std::string)> Hear(void (Manager::*handle)(Road&, const std::string&), Road& road) {
    return Engine::Bind(this, [manager = static_cast<Manager*>(this), handle, &road](const std::string& told) {
      (manager->*handle)(road, told);
    });
  }

  Road Main, Rtb;
  std::shared_ptr<ShowFunnel> CurrentShow;  // the latest one on either road
  Ads::RtbManager& RtbManager;
  AdsSupplyService& SupplyService = KestrixServiceFactory::GetService<AdsSupplyService>();
  PlayerShieldService& ShieldService = KestrixServiceFactory::GetService<PlayerShieldService>();

 private:
  const AdType _type;
};

}  // namespace Kestrix::Ads
