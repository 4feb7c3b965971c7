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

// Loads and shows the ads of one type: those of the main mediator, and beside them, if somebody bids in real time, his.
class AdTypeManager : public Engine::Object {
 public:
  AdTypeManager(AdType type, RtbManager& rtbManager);

  AdType GetAdType() const { return _type; }
  std::string GetAdUnit() const { return Main.Adapter->GetAdUnit(_type); }
  bool IsAdPlacementEligible(const Placement& placement) const;
  NextOpportunity GetAdNextOpportunity(const Placement& placement) const;
  bool IsInShowingProcess() const { return CurrentShow->IsInShowingProcess(); }
  std::vector<AdAttribute> LastAdInfo() const;  // of the ad that is shown now, or was last

  // A chance that is not taken is told all the same; the present load and show stay as they are.
  void SkipLoadOpportunity(const Refusal& refusal) const;
  void SkipShowOpportunity(const Placement& placement, const Refusal& refusal) const;

 protected:
  // One of the two roads to an ad. A network is heard on its own road alone: what it tells belongs to the last load and
  // the last show there.
  struct Road {
    Road(AdType type, Engine::Ref<MediatorAdapter> adapter);
    bool IsLoading() const { return Load->Status() == LoadFunnel::LoadStatus::LOADING; }

    const Engine::Ref<MediatorAdapter> Adapter;  // nobody bids for some types
    const AdMediator Mediator;
    std::shared_ptr<LoadFunnel> Load;
    std::shared_ptr<ShowFunnel> Show;
  };
  void BeginLoad(Road& road, std::optional<double> floorPrice = {}, bool isRefresh = false);
  void BeginShow(Road& road, const Placement& placement, bool isRefresh = false);
  void RecordImpression();
  // A library that breaks while it is asked has failed.
  void AskToLoad(const Road& road, const std::function<void(MediatorAdapter&)>& question) const;
  void AskToShow(const Road& road, const std::function<void(MediatorAdapter&)>& question) const;

  // By the publisher: the shield, and what he allows at this place. Without a place: to load one.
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
  std::shared_ptr<ShowFunnel> CurrentShow;  // the last of both roads
  Ads::RtbManager& RtbManager;
  AdsSupplyService& SupplyService = KestrixServiceFactory::GetService<AdsSupplyService>();
  PlayerShieldService& ShieldService = KestrixServiceFactory::GetService<PlayerShieldService>();

 private:
  const AdType _type;
};

}  // namespace Kestrix::Ads
