#include "source/Features/Store/ProductPicture.h"

#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::shared_ptr<GIModel> FirstGoodOf(const GIBaseProduct& product) {
  const auto goods = product.PurchasedItems();
  return goods.empty() ? nullptr : The<GameItemFacade>()->GetModelById(goods[0].ItemId);
}

std::shared_ptr<GIModel> FirstGoodOf(const StoreProductViewData& card) {
  if (card.RewardItem) return card.RewardItem;  // its reward may only be listed in the table of rewards
  const auto product = card.Product->BaseProduct();
  return product ? FirstGoodOf(*product) : nullptr;
}

}  // namespace Quib
