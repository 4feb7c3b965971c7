#pragma once

#include "source/Features/Store/PurchaseResults.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TPurchaseConversionProductResponse;
struct TPurchaseTransactionProductResult;
}  // namespace Client
class GameItemService;
class GIConversionProduct;
class GITransactionProduct;
class InventoryService;
class PlayerItemStore;
enum class EStoreIdentifier : int32_t;

// The products of the stores with their prices, and the requests for each purchase.
class StoreService : public IClientSubService {
 public:
  using Store = std::shared_ptr<PlayerItemStore>;
  using Product = std::shared_ptr<StoreProduct>;
  using PriceReferences = std::shared_ptr<GIExternalPriceReferences>;
  using Items = std::vector<GIQuantifiedGameItemReference>;

  StoreService(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
               Engine::Ref<InventoryService> inventoryService);
  void Initialize() override;
  void AfterInitialize() override;

  // ---- Looking up, without a request. Null: there is none

  bool IsInitialized() const { return Status == EStatus::Ready; }
  std::vector<Store> GetAllStoresAsList() const;
  Store GetStoreByName(std::string_view storeName) const;
  Store GetStoreByIdentifier(EStoreIdentifier identifier) const;
  Store GetStoreByProduct(const GIBaseProduct& product) const;
  void GetAllOriginalStoreProductsNonAlloc(std::vector<Product>& products) const;  // adds to them
  // Finds a product by the id of its offer. An offer may sell several things; without a product's id, returns the first
  // one.
  Product GetStoreProductById(std::string_view storeProductId, std::string_view productId = {}) const;
  Product GetStoreProductByTag(std::string_view tag) const;
  Product GetStoreProductByGIProduct(const GIBaseProduct& product) const;
  std::shared_ptr<GIBaseProduct> GetProduct(std::string_view productId) const;
  PriceReferences GetPriceTier(std::string_view sku) const;
  // Returns a crate that has no slot in a bank yet.
  std::shared_ptr<PlayerItemCrate> GetPurchasedPlayerCrate(std::string_view crateId) const;

  // ---- Prices

  // Returns the price of the next purchase; empty if it is free, or not paid with items.
  Items GetPaymentItems(const GIBaseProduct& product, const StoreProduct* storeProduct) const;
  int32_t GetConversionProductCost(const GIBaseProduct& product, const StoreProduct* storeProduct) const;  // -1: none
  std::string GetProductCost(const StoreProduct& storeProduct) const;  // "": it has no price
  std::string GetTransactionProductCost(const GITransactionProduct& product) const;
  std::string GetOriginalProductPrice(const GITransactionProduct& product) const;  // struck through; "": none
  std::string GetCostByPriceReference(std::string_view priceReferenceId) const;

  Engine::Event<> OnPurchaseEnded;  // the server has sold something, or may have sold it

  // ---- Purchases. Each callback is called once

  using Converted = Engine::Callback<void(const PurchaseProductResult&, const std::shared_ptr<PlayerItemCrate>& crate)>;
  using ResultCallback = Engine::Callback<void(const PurchaseProductResult&)>;
  void PurchaseConversionProduct(const Purchase& purchase, Converted ended);  // crate: the one that was bought, or null
  // For a purchase that was paid with a rewarded video: the response to the video's claim contains its result.
  void OnPurchaseConversionProductByAdsParsedResponse(const Purchase& purchase,
                                                      const Client::ParsedServiceResponse& claim, Converted ended);
  void StartPurchaseTransactionProduct(const Purchase& purchase, ResultCallback started);
  void FinishPurchaseTransactionProduct(const PurchaseTransactionResult& paid, ResultCallback finished);
  // For a payment whose purchase has already ended, for example because the game was restarted.
  void ConfirmPendingPurchaseTransactionProduct(const MobilePurchase& purchase, int32_t usdAmount,
                                                ResultCallback callback);
  // If the purchase was refused, shows that to the player. Returns the result in any case.
  PurchaseProductResult ShowRefusal(PurchaseProductResult result);

 private:
  using Reply = Client::ParsedServiceResponse;
  using ConversionResponse = Client::TPurchaseConversionProductResponse;

  template <class F>
  Product FindProduct(F fits) const;
  int32_t NextPurchase(const GIConversionProduct& product) const;

  template <class TCall, class T>
  void Convert(const T& request, const Purchase& purchase, Converted ended);
  void HandleConversion(const Purchase& purchase, const ConversionResponse& response, const Reply& reply,
                        Converted ended);
  void FailConversion(const Purchase& purchase, std::optional<int32_t> purchasesBefore,
                      const Client::ErrorResponse& error, Converted ended);
  bool IsSoldDespite(const Client::ErrorResponse& error, const Purchase& purchase,
                     std::optional<int32_t> purchasesBefore) const;
  void EndConversion(const Purchase& purchase, const PurchaseProductResult& result, const Converted& ended);
  // Of its offer, so far; empty: there is no offer.
  std::optional<int32_t> CountPurchases(const Purchase& purchase) const;
  // Requests the goods of that receipt.
  void Confirm(const MobilePurchase& purchase, int32_t usdAmount, const CallRules& rules, ResultCallback callback,
               FailureListener failed);
  void CheckForGoods(const Purchase& purchase, const MobilePurchase& payment, int32_t usdAmount,
                     const ResultCallback& finished);
  void EndPayment(const Purchase& purchase, const PurchaseProductResult& result, const ResultCallback& finished);
  FailureListener AfterPayment(ResultCallback finished);
  void RunAfterTransactionCallbacks(const Purchase& purchase);
  // `product` is null if the game doesn't know which product it was.
  void AfterTransactionOrConversionPurchaseSuccess(const GIBaseProduct* product);

  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
