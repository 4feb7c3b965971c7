#pragma once

#include "source/Features/Store/PurchaseResults.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GIConversionProduct;
class GITransactionProduct;
class PlayerItemStore;
enum class EStoreIdentifier : int32_t;

// What the stores sell and for how much, and the server's side of each purchase.
class StoreService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Store = std::shared_ptr<PlayerItemStore>;
  using Product = std::shared_ptr<StoreProduct>;
  using PriceReferences = std::shared_ptr<GIExternalPriceReferences>;
  using Items = std::vector<GIQuantifiedGameItemReference>;

  // ---- Looking up: never a request. Null: there is none
  bool IsInitialized() const { Engine::NotBuilt("StoreService::IsInitialized"); }
  std::vector<Store> GetAllStoresAsList() const { Engine::NotBuilt("StoreService::GetAllStoresAsList"); }
  Store GetStoreByName(const std::string& /*storeName*/) const { Engine::NotBuilt("StoreService::GetStoreByName"); }
  Store GetStoreByIdentifier(EStoreIdentifier /*identifier*/) const {
    Engine::NotBuilt("StoreService::GetStoreByIdentifier");
  }
  Store GetStoreByProduct(const GIBaseProduct& /*product*/) const {
    Engine::NotBuilt("StoreService::GetStoreByProduct");
  }
  void GetAllOriginalStoreProductsNonAlloc(std::vector<Product>& /*products*/) const {  // adds to them
    Engine::NotBuilt("StoreService::GetAllOriginalStoreProductsNonAlloc");
  }
  Product GetStoreProductById(const std::string& /*storeProductId*/) const {  // by the id of its offer
    Engine::NotBuilt("StoreService::GetStoreProductById");
  }
  Product GetStoreProductByTag(const std::string& /*tag*/) const {
    Engine::NotBuilt("StoreService::GetStoreProductByTag");
  }
  Product GetStoreProductByGIProduct(const GIBaseProduct& /*product*/) const {
    Engine::NotBuilt("StoreService::GetStoreProductByGIProduct");
  }
  std::shared_ptr<GIBaseProduct> GetProduct(const std::string& /*productId*/) const {
    Engine::NotBuilt("StoreService::GetProduct");
  }
  PriceReferences GetPriceTier(const std::string& /*sku*/) const { Engine::NotBuilt("StoreService::GetPriceTier"); }
  std::shared_ptr<PlayerItemCrate> GetPurchasedPlayerCrate(const std::string& /*crateId*/) const {
    Engine::NotBuilt("StoreService::GetPurchasedPlayerCrate");
  }

  // ---- Prices
  Items GetPaymentItems(const GIConversionProduct& /*product*/,
                        const StoreProduct* /*storeProduct*/) const {  // of the next one
    Engine::NotBuilt("StoreService::GetPaymentItems");
  }
  int32_t GetConversionProductCost(const GIConversionProduct& /*product*/,
                                   const StoreProduct* /*storeProduct*/) const {  // -1: none
    Engine::NotBuilt("StoreService::GetConversionProductCost");
  }
  std::string GetProductCost(const StoreProduct& /*storeProduct*/) const {
    Engine::NotBuilt("StoreService::GetProductCost");
  }
  std::string GetTransactionProductCost(const GITransactionProduct& /*product*/) const {
    Engine::NotBuilt("StoreService::GetTransactionProductCost");
  }
  std::string GetOriginalProductPrice(const GITransactionProduct& /*product*/) const {  // struck through; "": none
    Engine::NotBuilt("StoreService::GetOriginalProductPrice");
  }
  std::string GetCostByPriceReference(const std::string& /*priceReferenceId*/) const {
    Engine::NotBuilt("StoreService::GetCostByPriceReference");
  }

  // ---- Purchases. Whoever waits is answered once
  using Converted = Engine::Callback<void(const PurchaseProductResult&, const std::shared_ptr<PlayerItemCrate>& crate)>;
  using Answered = Engine::Callback<void(const PurchaseProductResult&)>;
  void PurchaseConversionProduct(const Purchase& /*purchase*/,
                                 Converted /*ended*/) {  // crate: that he has bought, else none
    Engine::NotBuilt("StoreService::PurchaseConversionProduct");
  }
  void OnPurchaseConversionProductByAdsParsedResponse(const Purchase& /*purchase*/,
                                                      const Client::ParsedServiceResponse& /*claim*/,
                                                      Converted /*ended*/) {
    Engine::NotBuilt("StoreService::OnPurchaseConversionProductByAdsParsedResponse");
  }
  void StartPurchaseTransactionProduct(const Purchase& /*purchase*/, Answered /*started*/) {
    Engine::NotBuilt("StoreService::StartPurchaseTransactionProduct");
  }
  void FinishPurchaseTransactionProduct(const PurchaseTransactionResult& /*paid*/, Answered /*finished*/) {
    Engine::NotBuilt("StoreService::FinishPurchaseTransactionProduct");
  }
};

}  // namespace Quib
