#include "source/Features/Store/StoreProduct.h"

#include "protocol/player_store.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

StoreProduct::StoreProduct(const Client::TPrioritizedModelReference& reference, const Client::TStoreProductInfo& info,
                           Engine::Ref<PlayerItemStore> store)
    : ModelReference(reference),
      UniqueEventId(info.EventId),
      ProductId(info.ProductId),
      PurchasesCount(int32_t(info.PlayerCounterValue)),
      Store(std::move(store)) {}

StoreProduct::StoreProduct(int32_t promotionLevel, std::shared_ptr<GICharacter> character, int32_t purchasesCount,
                           std::string description, Engine::Ref<PlayerItemStore> store)
    : PromotionStoreProduct(std::make_shared<Quib::PromotionStoreProduct>(promotionLevel, std::move(character))),
      PurchasesCount(purchasesCount),
      Store(std::move(store)) {
  Description = std::move(description);
}

std::shared_ptr<GIBaseProduct> StoreProduct::BaseProduct() const {
  return The<GameItemFacade>()->GetGameItemById<GIBaseProduct>(ProductId);
}

bool StoreProduct::IsVideoRewardOffer() const {
  auto product = BaseProduct();
  return product && product->AllowAds();
}

Engine::Callback<int32_t()> StoreProduct::GetRemainingTimeFunc(
    Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade) const {
  auto event = liveOpsEventFacade->GetPlayerEventForStoreProduct(*this);
  if (!event || !event->IsCountingDownToChangeState()) return {};
  return [liveOpsEventFacade, event] { return liveOpsEventFacade->GetTimeRemainingToChangeState(*event); };
}

}  // namespace Quib
