// The prices of the stores' products, and whether the player can pay them.

#include "source/Common/Localization/Localized.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Catalogue/Models/GIRecipe.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/RecipeChecker.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Prices

std::string StoreFacade::GetStoreProductCost(const StoreProduct& storeProduct) const {
  return _storeService->GetProductCost(storeProduct);
}
std::string StoreFacade::GetCostByPriceReference(const std::string& priceReferenceId) const {
  return _storeService->GetCostByPriceReference(priceReferenceId);
}
std::string StoreFacade::GetCostLocalized(const GITransactionProduct& product) const {
  return Localized(_storeService->GetTransactionProductCost(product));
}
std::string StoreFacade::GetStrikethroughCostLocalized(const GITransactionProduct& product) const {
  return product.OriginalPriceSku().empty() ? "" : Localized(_storeService->GetOriginalProductPrice(product));
}
StoreFacade::Items StoreFacade::GetPaymentItems(const GIBaseProduct& product, const StoreProduct* storeProduct) const {
  return _storeService->GetPaymentItems(product, storeProduct);
}
bool StoreFacade::IsFree(const GIBaseProduct& product, const StoreProduct* storeProduct) const {
  const Items price = GetPaymentItems(product, storeProduct);
  return product.IsForItems() && (price.empty() || price[0].Amount < 1);
}

// ---- The player's amount of the price's items

bool StoreFacade::CanPurchase(const Items& storePayments) const { return RecipeChecker::CanPurchase(storePayments); }
bool StoreFacade::CanPurchaseProduct(const StoreProduct& product) const {
  const auto sold = product.BaseProduct();
  return !sold || CanPurchase(GetPaymentItems(*sold, &product));
}

StoreFacade::Ingredients StoreFacade::GetRequiredItemsList(const Items& storePayments) const {
  Ingredients ingredients;
  for (const auto& item : storePayments) ingredients.push_back(item.RecipeIngredient());
  return ingredients;
}
StoreFacade::Ingredients StoreFacade::GetRequiredItemsList(const GIRecipe& recipe) const {
  return recipe.Ingredients();
}
bool StoreFacade::HasStoreLinkElements(const Items& storePayments) const {
  return !RecipeChecker::GetInsufficientStoreElements(GetRequiredItemsList(storePayments)).empty();
}
bool StoreFacade::HasStoreLinkElements(const GIRecipe& recipe) const {
  return !RecipeChecker::GetInsufficientStoreElements(GetRequiredItemsList(recipe)).empty();
}

// ---- Buying several at once

// Returns how many purchases in a row have the price of the next one. After the end of the list the last price applies.
static int32_t CountAtOnePrice(const StoreProduct& storeProduct) {
  auto product = std::dynamic_pointer_cast<GIConversionProduct>(storeProduct.BaseProduct());
  if (!product || product->PaymentItemCurve().IsEmpty()) return 1;
  const auto& steps = product->PaymentItemCurve().PaymentItems;
  const int32_t next = storeProduct.PurchasesCount + 1, last = steps.Entries().back().first;
  auto price = steps.find(next);
  if (next > last) return StoreFacade::MaxAtOnce;
  if (price == steps.end()) return 1;
  for (int32_t count = 1; next + count <= last; ++count) {
    auto other = steps.find(next + count);
    if (other == steps.end() || other->second != price->second) return count;
  }
  return StoreFacade::MaxAtOnce;
}

int32_t StoreFacade::GetMaxMultiPurchaseAmount(const StoreProductViewData& card) const {
  const int32_t cost = card.GetProductCost();
  const int32_t owned = card.CostItem ? The<InventoryFacade>()->GetItemQuantity(card.CostItem->Id()) : 0;
  if (card.IsVideoRewardOffer || cost < 1 || owned <= cost || IsItemMaxedOut(card)) return 1;
  const int32_t limit = card.HasInfinitePurchases() ? MaxAtOnce : std::min(card.RemainingPurchases, MaxAtOnce);
  return GetAmountWhenBelowLimit(owned, cost, limit, CountAtOnePrice(*card.Product));
}
int32_t StoreFacade::GetAmountWhenBelowLimit(int32_t costItemQuantity, int32_t productCost, int32_t limit,
                                             int32_t amountOfItemsWithSamePrice) {
  return std::min({amountOfItemsWithSamePrice, limit, costItemQuantity / productCost});
}

bool StoreFacade::IsItemMaxedOut(const StoreProductViewData& card) const {
  auto capped = std::dynamic_pointer_cast<GIBaseCappedItem>(card.RewardItem);
  auto owned = capped && !card.IgnoreQuantityCap ? The<InventoryFacade>()->GetItem(capped->Id()) : nullptr;
  return owned && owned->IsItemMaxedOut(*capped);
}

}  // namespace Quib
