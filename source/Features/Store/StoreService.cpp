// The products of the stores. Nothing is copied, so that a newer catalogue or inventory takes effect at once.

#include "source/Features/Store/StoreService.h"

#include "engine/core/DateTime.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/PurchasingStoreService.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const ClientServices::Entry<StoreService> _entry(15);

StoreService::StoreService(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                           Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent),
      _gameItemService(std::move(gameItemService)),
      _inventoryService(std::move(inventoryService)) {}

void StoreService::Initialize() { Status = EStatus::Ready; }
void StoreService::AfterInitialize() {
  AnalyticsManager::Instance().AddStoreServiceInitialization(true, 0, Engine::Time::Utc().Ticks / 10'000 % 1000);
}

// ---- Looking up

template <class List, class F>
static typename List::value_type First(const List& list, F fits) {
  auto found = std::ranges::find_if(list, [&](const auto& one) { return fits(*one); });
  return found == list.end() ? nullptr : *found;
}

std::vector<StoreService::Store> StoreService::GetAllStoresAsList() const {
  return _inventoryService->GetItemsByType<PlayerItemStore>(EPlayerItemType::Store);
}
StoreService::Store StoreService::GetStoreByName(std::string_view storeName) const {
  if (storeName.empty()) return nullptr;
  return First(GetAllStoresAsList(), [&](const PlayerItemStore& store) { return store.Name() == storeName; });
}
StoreService::Store StoreService::GetStoreByIdentifier(EStoreIdentifier identifier) const {
  return First(GetAllStoresAsList(), [&](const PlayerItemStore& store) { return store.StoreIdentifier == identifier; });
}

void StoreService::GetAllOriginalStoreProductsNonAlloc(std::vector<Product>& products) const {
  for (const auto& item : _inventoryService->GetItemsByType(EPlayerItemType::Store)) {
    if (auto* store = dynamic_cast<const PlayerItemStore*>(item.get())) {
      products.insert(products.end(), store->OriginalProducts().begin(), store->OriginalProducts().end());
    }
  }
}
template <class F>
StoreService::Product StoreService::FindProduct(F fits) const {
  for (const auto& item : _inventoryService->GetItemsByType(EPlayerItemType::Store)) {
    auto* store = dynamic_cast<const PlayerItemStore*>(item.get());
    if (auto found = store ? First(store->OriginalProducts(), fits) : nullptr) return found;
  }
  return nullptr;
}
StoreService::Product StoreService::GetStoreProductById(std::string_view storeProductId,
                                                        std::string_view productId) const {
  if (storeProductId.empty()) return nullptr;  // promotions have no such id
  return FindProduct([&](const StoreProduct& product) {
    return product.UniqueEventId == storeProductId && (productId.empty() || product.ProductId == productId);
  });
}
StoreService::Product StoreService::GetStoreProductByTag(std::string_view tag) const {
  return FindProduct([&](const StoreProduct& product) { return product.Tag == tag; });
}
StoreService::Product StoreService::GetStoreProductByGIProduct(const GIBaseProduct& product) const {
  return FindProduct([&](const StoreProduct& one) { return one.ProductId == product.Id(); });
}
StoreService::Store StoreService::GetStoreByProduct(const GIBaseProduct& product) const {
  auto storeProduct = GetStoreProductByGIProduct(product);
  if (!storeProduct) return nullptr;
  return First(GetAllStoresAsList(),
               [&](const PlayerItemStore& store) { return storeProduct->Store->PlayerItemId == store.PlayerItemId; });
}

std::shared_ptr<GIBaseProduct> StoreService::GetProduct(std::string_view productId) const {
  return _gameItemService->GetGameItemById<GIBaseProduct>(productId);
}
StoreService::PriceReferences StoreService::GetPriceTier(std::string_view sku) const {
  return _gameItemService->GetGameItemById<GIExternalPriceReferences>(sku);
}
// Returns the newest one: older crates of the same kind may still wait for a slot.
std::shared_ptr<PlayerItemCrate> StoreService::GetPurchasedPlayerCrate(std::string_view crateId) const {
  auto crates = _inventoryService->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  std::ranges::reverse(crates);
  return First(crates, [&](const PlayerItemCrate& crate) {
    return crate.ItemId == crateId && crate.State == ECrateState::Unassigned;
  });
}

// ---- Prices

// Returns the number of the player's next purchase, from 1 on. For products that no store sells, the inventory has a
// counter, which restarts after some time.
int32_t StoreService::NextPurchase(const GIConversionProduct& product) const {
  auto counter = std::dynamic_pointer_cast<PlayerItemPaymentCounter>(_inventoryService->GetItemByItemId(product.Id()));
  if (!counter) return 1;
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const bool hasEnded = counter->CounterNextReset > 0 && counter->CounterNextReset < now;
  return hasEnded ? 1 : counter->Value - counter->ZeroValue + 1;
}

StoreService::Items StoreService::GetPaymentItems(const GIBaseProduct& product,
                                                  const StoreProduct* storeProduct) const {
  const auto* converted = dynamic_cast<const GIConversionProduct*>(&product);
  if (!converted || converted->PaymentItemCurve().IsEmpty()) return {};
  const auto& steps = converted->PaymentItemCurve().PaymentItems;
  const int32_t purchase = storeProduct ? storeProduct->PurchasesCount + 1 : NextPurchase(*converted);
  auto price = steps.find(std::clamp(purchase, steps.Entries().front().first, steps.Entries().back().first));
  return price == steps.end() ? Items() : price->second;
}
int32_t StoreService::GetConversionProductCost(const GIBaseProduct& product, const StoreProduct* storeProduct) const {
  const Items price = GetPaymentItems(product, storeProduct);
  return price.empty() ? -1 : price[0].Amount;
}

std::string StoreService::GetProductCost(const StoreProduct& storeProduct) const {
  auto product = storeProduct.BaseProduct();
  if (auto* paid = dynamic_cast<const GITransactionProduct*>(product.get())) return GetTransactionProductCost(*paid);
  const int32_t cost = product ? GetConversionProductCost(*product, &storeProduct) : -1;
  return cost < 0 ? "" : std::to_string(cost);
}
std::string StoreService::GetTransactionProductCost(const GITransactionProduct& product) const {
  return GetCostByPriceReference(product.PriceSku());
}
std::string StoreService::GetOriginalProductPrice(const GITransactionProduct& product) const {
  return product.OriginalPriceSku().empty() ? "" : GetCostByPriceReference(product.OriginalPriceSku());
}
std::string StoreService::GetCostByPriceReference(std::string_view priceReferenceId) const {
  return _parent.Get<PurchasingStoreService>()->GetPrice(GetPriceTier(priceReferenceId));
}

}  // namespace Quib
