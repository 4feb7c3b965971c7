#include "source/Features/Store/PlayerItemStoreOfferEvent.h"

#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"

namespace Quib {

ELiveOpsEventState PlayerItemStoreOfferEvent::GetCurrentState() const {
  const auto event = _isSoldOut ? nullptr : GetGameItem<GIStoreOfferEvent>();
  const int32_t maxPurchases = event ? event->StoreProductOffer().MaxPurchases : -1;
  if (maxPurchases > 0) {
    auto product = ShopFacade::GetProductForEvent(*event);
    _isSoldOut = product && product->PurchasesCount >= maxPurchases;
  }
  return _isSoldOut ? ELiveOpsEventState::End : PlayerItemLiveOpsEvent::GetCurrentState();
}

}  // namespace Quib
