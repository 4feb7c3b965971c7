#pragma once

#include "source/Game/Inventory/Items/ModelReference.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TStoreProductInfo;
}
class GIBaseProduct;
class GICharacter;
class LiveOpsEventFacade;
class PlayerItemStore;

ENUM(StoreProductType, TransactionProduct = 0, ConversionProduct = 1, OfferwallProduct = 2, PromotionProduct = 3);

// A character at a level of promotion.
struct PromotionStoreProduct {
  int32_t PromotionLevel = 0;
  std::shared_ptr<GICharacter> Character;
};

// The offer of one card of the store: a product of the catalogue, or a promotion.
class StoreProduct : public ModelReference {
 public:
  std::string UniqueEventId;  // the id of the offer, by which links and purchases name it
  std::string ProductId;      // the id in the catalogue; "": the offer is a promotion
  std::shared_ptr<const Quib::PromotionStoreProduct> PromotionStoreProduct;
  int32_t PurchasesCount = 0;    // by this player
  Kept<int32_t> Multiplier = 1;  // how many the next purchase buys; reset by that purchase
  Engine::Ref<PlayerItemStore> Store;

  StoreProduct(const Client::TPrioritizedModelReference& reference, const Client::TStoreProductInfo& info,
               Engine::Ref<PlayerItemStore> store);
  StoreProduct(int32_t promotionLevel, std::shared_ptr<GICharacter> character, int32_t purchasesCount,
               std::string description, Engine::Ref<PlayerItemStore> store);
  void Copy(const StoreProduct& newer) { *this = newer; }

  std::shared_ptr<GIBaseProduct> BaseProduct() const;  // none: not in the catalogue
  bool IsVideoRewardOffer() const;                     // a rewarded video pays for it
  // Seconds until the offer's event changes; none: the offer has no time limit.
  Engine::Callback<int32_t()> GetRemainingTimeFunc(Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade) const;
};

}  // namespace Quib
