#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

class GIBaseProduct;
class GILiveOpsEvent;
class GIStoreOfferEvent;
struct HomeIcon;
struct Interstitial;
class InterstitialOffer;
class Merchandising;
class PlayerItemLiveOpsEvent;
class StoreProduct;
enum class ELiveOpsEventState : int32_t;
struct ToonTagsEventInfo;

// The events that the server opens for a while, as the player stands in them.
class LiveOpsEventFacade : public Engine::Object {
 public:
  using PlayerEvent = std::shared_ptr<PlayerItemLiveOpsEvent>;
  using PlayerEvents = std::vector<PlayerEvent>;

  // ---- His events. Null: none
  PlayerEvents GetPlayerEvents(ELiveOpsEventState /*state*/) const {  // Unknown: all that run
    Engine::NotBuilt("LiveOpsEventFacade::GetPlayerEvents");
  }
  PlayerEvents GetCarouselEvents() const { Engine::NotBuilt("LiveOpsEventFacade::GetCarouselEvents"); }
  PlayerEvent GetPlayerEventFromMerchandising(const Merchandising& /*merchandising*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetPlayerEventFromMerchandising");
  }
  PlayerEvent GetPlayerEventByCampaignId(const std::string& /*campaignId*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetPlayerEventByCampaignId");
  }
  PlayerEvent GetPlayerEventForGachaTag(const std::string& /*gachaTag*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetPlayerEventForGachaTag");
  }
  int32_t GetTimeRemainingToChangeState(const PlayerItemLiveOpsEvent& /*playerEvent*/) const {  // seconds; -1: never
    Engine::NotBuilt("LiveOpsEventFacade::GetTimeRemainingToChangeState");
  }
  int32_t GetTimeRemainingToChangeState(int64_t /*date*/) const {  // the server's, in milliseconds
    Engine::NotBuilt("LiveOpsEventFacade::GetTimeRemainingToChangeState");
  }
  bool IsProductItemsReady() const { Engine::NotBuilt("LiveOpsEventFacade::IsProductItemsReady"); }

  // ---- Offers. Null: none
  bool IsStoreInitialized() const {  // the device's store knows its prices
    Engine::NotBuilt("LiveOpsEventFacade::IsStoreInitialized");
  }
  bool HasNoPurchaseRestriction(const GILiveOpsEvent& /*event*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::HasNoPurchaseRestriction");
  }
  bool HasNoStoreOfferRestriction(const HomeIcon& /*homeIcon*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::HasNoStoreOfferRestriction");
  }
  std::shared_ptr<GIStoreOfferEvent> GetEventByStoreProduct(const StoreProduct& /*product*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetEventByStoreProduct");
  }
  std::shared_ptr<GIStoreOfferEvent> GetEventForReplacementProductTag(const std::string& /*productTag*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetEventForReplacementProductTag");
  }
  virtual PlayerEvent GetPlayerEventForStoreProduct(
      const StoreProduct& /*product*/) const {  // null: offered at all times
    Engine::NotBuilt("LiveOpsEventFacade::GetPlayerEventForStoreProduct");
  }
  virtual int32_t GetRemainingPurchases(const StoreProduct& /*product*/) const {  // -1: as many as he likes
    Engine::NotBuilt("LiveOpsEventFacade::GetRemainingPurchases");
  }
  std::string GetOriginalPriceByProduct(const GIBaseProduct& /*product*/) const {  // "": none
    Engine::NotBuilt("LiveOpsEventFacade::GetOriginalPriceByProduct");
  }
  std::shared_ptr<StoreProduct> FindStoreProductByInterstitialOffer(const InterstitialOffer& /*offer*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::FindStoreProductByInterstitialOffer");
  }

  // ---- What advertises events
  std::vector<std::shared_ptr<HomeIcon>> GetHomeIcons() const {  // that may be shown
    Engine::NotBuilt("LiveOpsEventFacade::GetHomeIcons");
  }
  bool HasAnyAssetSource(const HomeIcon& /*homeIcon*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::HasAnyAssetSource");
  }
  bool TryLoadInterstitialByEventGameItemId(const std::string& /*eventId*/) {
    Engine::NotBuilt("LiveOpsEventFacade::TryLoadInterstitialByEventGameItemId");
  }
  void ConfirmInterstitialAppearance(const Interstitial& /*interstitial*/) {
    Engine::NotBuilt("LiveOpsEventFacade::ConfirmInterstitialAppearance");
  }

  // ---- Events that mark some characters
  bool MustUpdateFilters = false;  // the collection has yet to take them over
  void EvaluateToonTagsEvents() { Engine::NotBuilt("LiveOpsEventFacade::EvaluateToonTagsEvents"); }
  virtual int32_t ToonTagsEventsCount() const { Engine::NotBuilt("LiveOpsEventFacade::ToonTagsEventsCount"); }
  bool ShowFeaturedCategories() const { return ToonTagsEventsCount() > 0; }
  virtual void GetEventInfosByCharacterHashIdNonAlloc(const std::string& /*characterId*/,
                                                      std::vector<ToonTagsEventInfo>& /*infos*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetEventInfosByCharacterHashIdNonAlloc");
  }
  std::string GetEventAssetPathByEventName(const std::string& /*title*/) const {
    Engine::NotBuilt("LiveOpsEventFacade::GetEventAssetPathByEventName");
  }

 protected:
  LiveOpsEventFacade() = default;
};

}  // namespace Quib
