#include "source/Features/LiveOps/LiveOpsEventFacade.h"

#include "source/Features/LiveOps/LiveOpsEventService.h"
#include "source/Features/LiveOps/ToonTagsEvent.h"
#include "source/Features/Store/PurchasingStoreService.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<LiveOpsEventFacade> _entry(12);

LiveOpsEventFacade::LiveOpsEventFacade(Engine::Ref<LiveOpsEventService> liveOpsEventService,
                                       Engine::Ref<StoreService> storeService,
                                       Engine::Ref<PurchasingStoreService> purchasingStoreService,
                                       Engine::Ref<QueueService> queueService, Engine::Ref<AssetFacade> assetFacade,
                                       Engine::Ref<InventoryFacade> inventoryFacade,
                                       Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _liveOpsEventService(std::move(liveOpsEventService)),
      _storeService(std::move(storeService)),
      _purchasingStoreService(std::move(purchasingStoreService)),
      _inventoryFacade(std::move(inventoryFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)) {
  _liveOpsEventService->Setup(std::move(assetFacade), std::move(queueService));
  EvaluateToonTagsEvents();
}

// ---- The player's events

LiveOpsEventFacade::PlayerEvents LiveOpsEventFacade::GetPlayerEvents(ELiveOpsEventState state) const {
  return EventsInState(state, _liveOpsEventService->GetPlayerEvents());
}

LiveOpsEventFacade::PlayerEvents LiveOpsEventFacade::EventsInState(ELiveOpsEventState state,
                                                                   PlayerEvents events) const {
  std::erase_if(events, [&](const PlayerEvent& event) {
    const ELiveOpsEventState current = event->GetCurrentState();
    if (state != ELiveOpsEventState::Unknown) return current != state;
    return current == ELiveOpsEventState::End || GetTimeRemainingToChangeState(*event) == 0;
  });
  return events;
}

LiveOpsEventFacade::PlayerEvents LiveOpsEventFacade::GetCarouselEvents() const {
  PlayerEvents events = GetPlayerEvents(ELiveOpsEventState::Unknown);
  std::erase_if(events, [](const PlayerEvent& event) { return !event->GetGameItem<GICarouselEvent>(); });
  return events;
}

// The first event whose item in the catalogue is of type T and fits.
template <class T, class Fits>
static LiveOpsEventFacade::PlayerEvent FindEvent(const LiveOpsEventFacade::PlayerEvents& events, Fits fits) {
  auto found = std::ranges::find_if(events, [&](const LiveOpsEventFacade::PlayerEvent& event) {
    const auto model = event->template GetGameItem<T>();
    return model && fits(*model);
  });
  return found == events.end() ? nullptr : *found;
}

LiveOpsEventFacade::PlayerEvent LiveOpsEventFacade::GetPlayerEventFromMerchandising(
    const Merchandising& merchandising) const {
  return FindEvent<GILiveOpsEvent>(_liveOpsEventService->GetPlayerEvents(),
                                   [&](const GILiveOpsEvent& event) { return event.Contains(merchandising); });
}
LiveOpsEventFacade::PlayerEvent LiveOpsEventFacade::GetPlayerEventByCampaignId(const std::string& campaignId) const {
  return FindEvent<GICampaignEvent>(GetPlayerEvents(ELiveOpsEventState::Unknown),
                                    [&](const GICampaignEvent& event) { return event.CampaignId() == campaignId; });
}
// Also called during the tutorial, when no events are shown.
LiveOpsEventFacade::PlayerEvent LiveOpsEventFacade::GetPlayerEventForGachaTag(const std::string& gachaTag) const {
  return FindEvent<GIGachaEvent>(EventsInState(ELiveOpsEventState::Unknown, _liveOpsEventService->GetAllPlayerEvents()),
                                 [&](const GIGachaEvent& event) {
                                   return std::ranges::find(event.GachaTags(), gachaTag) != event.GachaTags().end();
                                 });
}

int32_t LiveOpsEventFacade::GetTimeRemainingToChangeState(const PlayerItemLiveOpsEvent& playerEvent) const {
  return GetTimeRemainingToChangeState(playerEvent.GetDateToChangeState());
}
int32_t LiveOpsEventFacade::GetTimeRemainingToChangeState(int64_t date) const {
  if (date < 0) return -1;
  return int32_t(std::clamp<int64_t>((date - _globalTimeFacade->ServerTime()) / 1000, 0, INT32_MAX));
}
bool LiveOpsEventFacade::IsProductItemsReady() const { return _liveOpsEventService->IsFirstRequestReady; }
bool LiveOpsEventFacade::CanRetrievePlayerEvents() const { return _liveOpsEventService->CanRetrievePlayerEvents(); }

// ---- Offers

bool LiveOpsEventFacade::IsStoreInitialized() const {
  return _storeService->IsInitialized() && _purchasingStoreService->PurchasingServiceStatus() == EStatus::Ready;
}
bool LiveOpsEventFacade::HasNoPurchaseRestriction(const GILiveOpsEvent& event) const {
  return _liveOpsEventService->HasNoPurchaseRestriction(event);
}
bool LiveOpsEventFacade::HasNoStoreOfferRestriction(const HomeIcon& homeIcon) const {
  return homeIcon.AssetsMap().contains(EAssetType::DeepLink) || IsStoreInitialized();
}
std::shared_ptr<GIStoreOfferEvent> LiveOpsEventFacade::GetEventByStoreProduct(const StoreProduct& product) const {
  return _liveOpsEventService->GetEventByStoreProduct(product);
}
std::shared_ptr<GIStoreOfferEvent> LiveOpsEventFacade::GetEventForReplacementProductTag(
    const std::string& productTag) const {
  for (const auto& event : GetPlayerEventGameItems<GIStoreOfferEvent>(ELiveOpsEventState::Unknown)) {
    if (event->ReplacesProductTag(productTag)) return event;
  }
  return nullptr;
}

// Looked up by its id in the inventory, because each card of a store calls this.
LiveOpsEventFacade::PlayerEvent LiveOpsEventFacade::GetPlayerEventForStoreProduct(const StoreProduct& product) const {
  if (!_liveOpsEventService->CanRetrievePlayerEvents()) return nullptr;
  const auto event =
      std::dynamic_pointer_cast<PlayerItemLiveOpsEvent>(_inventoryFacade->GetItem(product.UniqueEventId));
  const auto offers = event ? event->GetGameItem<GIStoreOfferEvent>() : nullptr;
  return offers && offers->HasProductTag(product.Tag) ? event : nullptr;
}
int32_t LiveOpsEventFacade::GetRemainingPurchases(const StoreProduct& product) const {
  return _liveOpsEventService->GetRemainingPurchases(product);
}
std::string LiveOpsEventFacade::GetOriginalPriceByProduct(const GIBaseProduct& product) const {
  auto* paid = dynamic_cast<const GITransactionProduct*>(&product);
  return paid ? _storeService->GetOriginalProductPrice(*paid) : "";
}
std::shared_ptr<StoreProduct> LiveOpsEventFacade::FindStoreProductByInterstitialOffer(
    const InterstitialOffer& offer) const {
  const auto event = offer.GetRelatedLiveOpsEvent<GIStoreOfferEvent>();
  if (!event) return nullptr;
  // Another event may sell the same product, and would count the purchase.
  const auto own = ShopFacade::GetProductForEvent(*event);
  return own ? own : _storeService->GetStoreProductByTag(event->StoreProductTag());
}

// ---- What advertises events

std::vector<std::shared_ptr<HomeIcon>> LiveOpsEventFacade::GetHomeIcons() const {
  auto icons = GetPlayerMerchandisings<HomeIcon>(ELiveOpsEventState::Unknown);
  std::erase_if(icons, [this](const std::shared_ptr<HomeIcon>& icon) {
    return !HasNoStoreOfferRestriction(*icon) || !HasNoPurchaseRestriction(*icon->GetRelatedLiveOpsEvent()) ||
           !HasAnyAssetSource(*icon);
  });
  return icons;
}
std::shared_ptr<GachaBanner> LiveOpsEventFacade::GetGachaBanner(const std::string& gachaTag) const {
  for (const PlayerEvent& playerEvent : GetPlayerEvents(ELiveOpsEventState::Unknown)) {
    const auto event = playerEvent->GetGameItem<GILiveOpsEvent>();
    const auto elements = event ? event->GetMerchandisings() : GILiveOpsEvent::Merchandisings();
    for (const auto& element : elements) {  // an event may have banners for several wheels
      auto banner = std::dynamic_pointer_cast<GachaBanner>(element);
      if (!banner || std::ranges::find(banner->Tags(), gachaTag) == banner->Tags().end()) continue;
      banner->SetRelatedPlayerEvent(playerEvent);
      return banner;
    }
  }
  return nullptr;
}
bool LiveOpsEventFacade::HasAnyAssetSource(const HomeIcon& homeIcon) const {
  return !homeIcon.IconUrl().empty() || homeIcon.AssetsMap().contains(EAssetType::Icon);
}
bool LiveOpsEventFacade::TryLoadInterstitialByEventGameItemId(const std::string& eventId) {
  return _liveOpsEventService->TryLoadInterstitialByEventGameItemId(eventId);
}
std::pair<std::shared_ptr<Interstitial>, AssetHandleRef> LiveOpsEventFacade::GetNextLoadedInterstitial() const {
  return _liveOpsEventService->GetNextLoadedInterstitial();
}
void LiveOpsEventFacade::ConfirmInterstitialAppearance(const Merchandising& popup) {
  if (const auto event = GetPlayerEventFromMerchandising(popup)) {
    _liveOpsEventService->ConfirmInterstitialAppearance(event->ItemId);
  }
}

// ---- Events that mark some characters

void LiveOpsEventFacade::EvaluateToonTagsEvents() {
  _liveOpsEventService->EvaluateToonsTagsEvents(Engine::Bind<&LiveOpsEventFacade::ApplyToonTagsEvents>(this),
                                                Engine::Bind<&LiveOpsEventFacade::EvaluateLater>(this));
}

void LiveOpsEventFacade::ApplyToonTagsEvents(const ToonTagsEventsData& data) {
  _toonTagsEvents = data.ToonTagsEvents;
  MustUpdateFilters = !_toonTagsEvents.empty();
  if (MustUpdateFilters) {
    _nextEvaluation.Set(data.DateOfFirstEventToEndInSeconds);  // milliseconds, despite its name
  } else {
    _nextEvaluation.Clear();
  }
}

void LiveOpsEventFacade::EvaluateLater() {
  static constexpr int64_t minute = 60'000;
  _nextEvaluation.Set(_globalTimeFacade->ServerTime() + minute);
}

void LiveOpsEventFacade::GetEventInfosByCharacterHashIdNonAlloc(const std::string& characterId,
                                                                std::vector<ToonTagsEventInfo>& infos) const {
  infos.clear();
  for (const auto& [id, event] : _toonTagsEvents) {
    if (event->CharactersHashId.contains(characterId)) infos.push_back(event->EventInfo);
  }
}
std::string LiveOpsEventFacade::GetEventAssetPathByEventName(const std::string& title) const {
  auto found =
      std::ranges::find_if(_toonTagsEvents, [&](const auto& entry) { return entry.second->EventInfo.Title == title; });
  return found == _toonTagsEvents.end() ? "" : found->second->EventInfo.AssetPath;
}

}  // namespace Quib
