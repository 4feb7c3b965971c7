#pragma once

#include <map>

#include "source/Game/Catalogue/Models/GILiveOpsEvent.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class AssetFacade;
struct GachaBanner;
class GIBaseProduct;
class GIStoreOfferEvent;
class GlobalTimeFacade;
struct HomeIcon;
struct IAssetHandle;
struct Interstitial;
class InterstitialOffer;
class InventoryFacade;
class LiveOpsEventService;
class PurchasingStoreService;
class QueueService;
class StoreProduct;
class StoreService;
enum class ELiveOpsEventState : int32_t;
struct ToonTagsEvent;
struct ToonTagsEventInfo;
struct ToonTagsEventsData;

// The events that the server opens for a limited time, with the player's progress in them.
class LiveOpsEventFacade : public Engine::Object {
 public:
  using PlayerEvent = std::shared_ptr<PlayerItemLiveOpsEvent>;
  using PlayerEvents = std::vector<PlayerEvent>;

  LiveOpsEventFacade(Engine::Ref<LiveOpsEventService> liveOpsEventService, Engine::Ref<StoreService> storeService,
                     Engine::Ref<PurchasingStoreService> purchasingStoreService, Engine::Ref<QueueService> queueService,
                     Engine::Ref<AssetFacade> assetFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                     Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  // ---- The player's events. Null: there is none
  PlayerEvents GetPlayerEvents(ELiveOpsEventState state) const;  // Unknown: all that haven't ended
  // The items of those events in the catalogue that are of type T.
  template <class T>
  std::vector<std::shared_ptr<T>> GetPlayerEventGameItems(ELiveOpsEventState state) const {
    std::vector<std::shared_ptr<T>> items;
    for (const PlayerEvent& event : GetPlayerEvents(state)) {
      if (auto item = event->GetGameItem<T>()) items.push_back(std::move(item));
    }
    return items;
  }
  // Returns for each event the first element of type T that advertises it.
  template <class T>
  std::vector<std::shared_ptr<T>> GetPlayerMerchandisings(ELiveOpsEventState state) const {
    std::vector<std::shared_ptr<T>> elements;
    for (const PlayerEvent& playerEvent : GetPlayerEvents(state)) {
      const auto event = playerEvent->GetGameItem<GILiveOpsEvent>();
      auto element = event ? event->GetMerchandising<T>() : nullptr;
      if (!element) continue;
      element->SetRelatedPlayerEvent(playerEvent);
      elements.push_back(std::move(element));
    }
    return elements;
  }
  PlayerEvents GetCarouselEvents() const;
  PlayerEvent GetPlayerEventFromMerchandising(const Merchandising& merchandising) const;
  PlayerEvent GetPlayerEventByCampaignId(const std::string& campaignId) const;
  PlayerEvent GetPlayerEventForGachaTag(const std::string& gachaTag) const;
  int32_t GetTimeRemainingToChangeState(const PlayerItemLiveOpsEvent& playerEvent) const;  // seconds; -1: never
  int32_t GetTimeRemainingToChangeState(int64_t date) const;  // date: the server's, in milliseconds
  bool IsProductItemsReady() const;
  bool CanRetrievePlayerEvents() const;  // false while no event may be shown, as in a tutorial

  // ---- Offers. Null: there is none
  bool IsStoreInitialized() const;  // the device's store knows its prices
  bool HasNoPurchaseRestriction(const GILiveOpsEvent& event) const;
  bool HasNoStoreOfferRestriction(const HomeIcon& homeIcon) const;
  std::shared_ptr<GIStoreOfferEvent> GetEventByStoreProduct(const StoreProduct& product) const;
  std::shared_ptr<GIStoreOfferEvent> GetEventForReplacementProductTag(const std::string& productTag) const;
  virtual PlayerEvent GetPlayerEventForStoreProduct(const StoreProduct& product) const;  // null: no event offers it now
  virtual int32_t GetRemainingPurchases(const StoreProduct& product) const;              // -1 for no limit
  std::string GetOriginalPriceByProduct(const GIBaseProduct& product) const;             // "" if there is none
  std::shared_ptr<StoreProduct> FindStoreProductByInterstitialOffer(const InterstitialOffer& offer) const;

  // ---- What advertises events
  std::vector<std::shared_ptr<HomeIcon>> GetHomeIcons() const;  // that may be shown
  // The banner of that wheel; null: there is none.
  std::shared_ptr<GachaBanner> GetGachaBanner(const std::string& gachaTag) const;
  bool HasAnyAssetSource(const HomeIcon& homeIcon) const;
  bool TryLoadInterstitialByEventGameItemId(const std::string& eventId);
  // Nulls: there is none.
  std::pair<std::shared_ptr<Interstitial>, std::shared_ptr<IAssetHandle>> GetNextLoadedInterstitial() const;
  void ConfirmInterstitialAppearance(const Merchandising& popup);  // an interstitial or its offer

  // ---- Events that mark some characters
  bool MustUpdateFilters = false;  // the collection's filters don't show the current events yet
  void EvaluateToonTagsEvents();   // requests the running ones
  virtual int32_t ToonTagsEventsCount() const { return int32_t(_toonTagsEvents.size()); }
  bool ShowFeaturedCategories() const { return ToonTagsEventsCount() > 0; }
  virtual void GetEventInfosByCharacterHashIdNonAlloc(const std::string& characterId,
                                                      std::vector<ToonTagsEventInfo>& infos) const;
  std::string GetEventAssetPathByEventName(const std::string& title) const;  // "": there is no such event

 protected:
  LiveOpsEventFacade() = default;

 private:
  PlayerEvents EventsInState(ELiveOpsEventState state, PlayerEvents events) const;
  void ApplyToonTagsEvents(const ToonTagsEventsData& data);
  void EvaluateLater();

  Engine::Ref<LiveOpsEventService> _liveOpsEventService;
  Engine::Ref<StoreService> _storeService;
  Engine::Ref<PurchasingStoreService> _purchasingStoreService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::OrderedMap<std::string, std::shared_ptr<ToonTagsEvent>> _toonTagsEvents;  // by event
  ServerAlarm _nextEvaluation{Engine::Bind<&LiveOpsEventFacade::EvaluateToonTagsEvents>(this)};
};

}  // namespace Quib
