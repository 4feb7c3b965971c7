#include "source/Features/Store/ShopFacade.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

std::shared_ptr<StoreProduct> ShopFacade::GetProductForEvent(std::string_view eventId) {
  auto inventory = Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>();
  for (const auto& store : inventory->GetItemsByType<PlayerItemStore>(EPlayerItemType::Store)) {
    if (auto product = store->TryGetProductByOfferId(eventId)) return product;
  }
  return nullptr;
}

}  // namespace Quib
