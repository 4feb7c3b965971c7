#include "source/Features/Store/StoreOffers.h"

#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::shared_ptr<GIStoreOfferEvent> StoreOffers::GetEvent(const StoreProduct& product) {
  return The<GameItemFacade>()->GetGameItemById<GIStoreOfferEvent>(product.UniqueEventId);
}

std::shared_ptr<PlayerItemLiveOpsEvent> StoreOffers::GetPlayerEvent(const StoreProduct& product) {
  const auto events = The<LiveOpsEventFacade>();
  return events ? events->GetPlayerEventForStoreProduct(product) : nullptr;
}

bool StoreOffers::IsSoldOut(const StoreProduct& product) {
  const auto events = The<LiveOpsEventFacade>();
  return events && events->GetRemainingPurchases(product) == 0;
}

bool StoreOffers::IsKnown(const std::shared_ptr<GIBaseProduct>& product, const StoreProduct* storeProduct) {
  if (!product) return false;
  const auto isKnown = [](const GIQuantifiedGameItemReference& item) {
    return item.Amount < 1 || The<GameItemFacade>()->GetModelById(item.ItemId);
  };
  const auto price = The<StoreFacade>()->GetPaymentItems(*product, storeProduct);
  const auto goods = product->PurchasedItems();
  return std::ranges::all_of(price, isKnown) && (goods.empty() || std::ranges::any_of(goods, isKnown));
}

// A product that an event replaces is shown only after the event; the event's own offer only during it.
bool StoreOffers::IsShown(const StoreProduct& product) {
  const auto playerEvent = GetPlayerEvent(product);
  if (!playerEvent) return true;
  const auto event = GetEvent(product);
  const bool isReplaced = event && event->ReplacesProductTag(product.Tag);
  return isReplaced == (playerEvent->GetCurrentState() == ELiveOpsEventState::End);
}

Engine::Callback<int32_t()> StoreOffers::GetTimer(const StoreProduct& product) {
  const auto event = GetEvent(product);
  const auto events = The<LiveOpsEventFacade>();
  return event && event->DisplayTimer() && events ? product.GetRemainingTimeFunc(events)
                                                  : Engine::Callback<int32_t()>();
}

}  // namespace Quib
