#pragma once

#include "source/Features/Store/PurchaseResults.h"

namespace Quib {

namespace Client {
class ParsedServiceResponse;
}
class GIConversionProduct;
class GIRecipe;
class GIStoreOfferEvent;
class GITransactionProduct;
class PlayerItemStore;
class PurchasingStoreService;
class StoreProductViewData;
class StorePurchasedItemGroupData;
class StoreService;
class StoreViewData;
enum class EStoreIdentifier : int32_t;
struct RecipeIngredient;
struct TutorialFinishedMessage;

// The stores as the game shows them, and the purchase that is under way.
class StoreFacade : public Engine::Object {
 public:
  using Product = std::shared_ptr<StoreProduct>;
  using Store = std::shared_ptr<PlayerItemStore>;
  using Card = std::shared_ptr<StoreProductViewData>;
  using Items = std::vector<GIQuantifiedGameItemReference>;
  using Ingredients = std::vector<RecipeIngredient>;
  using Ended = Engine::Callback<void(bool isBought)>;
  // The id of the player's item.
  static constexpr const char* StaticReatomizerStoreId = "23c6843a-2b40-1c38-415c-bae5ad4f5951";

  // ---- Tabs. storeId is the id of the player's item
  void GetStoreTabList(std::vector<std::shared_ptr<StoreViewData>>& tabs) const;  // adds to them
  bool IsValidStore(const PlayerItemStore& store) const;                          // the store has a tab
  bool HasActiveStoreProducts(const PlayerItemStore& store) const { return !GetActiveStoreProducts(store).empty(); }
  bool IsGemStore(const std::string& storeId) const;
  bool IsPromotionStore(const std::string& storeId) const;
  void NotifyStoreIsOpening(const std::string& storeId);
  void OverrideTopCurrenciesIfPromotions(const std::string& storeId);
  Store GetStoreByIdentifier(EStoreIdentifier identifier) const;
  Store GetStoreByName(const std::string& storeName) const;

  // ---- Products and their cards. Null: there is no such product
  virtual std::vector<Product> GetActiveStoreProducts(const PlayerItemStore& store) const;  // that may be shown now
  virtual Product GetStoreProductByGIProduct(const GIBaseProduct& product) const;
  Product GetStoreProductById(const std::string& id) const;
  std::shared_ptr<GIBaseProduct> GetProduct(const std::string& productId) const;
  void GetStoreProductList(const std::string& storeId, std::vector<Card>& cards);  // adds to them
  void GetStoreProductsNonAlloc(EStoreIdentifier identifier, std::vector<Card>& cards);
  Card FromStoreProduct(const Product& storeProduct);
  Card FindActiveStoreProductViewDataByEventId(const std::string& eventId);
  void GetOfferListReverseLookup(const std::string& itemId, std::vector<Card>& offers);  // those that sell the item
  bool IsStoreProductTimeExpired(const StoreProduct& storeProduct) const;
  bool IsCrateReward(const GIBaseProduct& product) const;

  // ---- Prices
  std::string GetStoreProductCost(const StoreProduct& storeProduct) const;
  std::string GetCostLocalized(const GITransactionProduct& product) const;
  std::string GetStrikethroughCostLocalized(const GITransactionProduct& product) const;  // "" if there is none
  std::string GetCostByPriceReference(const std::string& priceReferenceId) const;
  Items GetPaymentItems(const GIBaseProduct& product, const StoreProduct* storeProduct) const;
  bool IsFree(const GIBaseProduct& product, const StoreProduct* storeProduct) const;
  virtual bool CanPurchaseProduct(const StoreProduct& product) const;  // returns whether the player can pay the price
  bool CanPurchase(const Items& storePayments) const;
  Ingredients GetRequiredItemsList(const Items& storePayments) const;
  Ingredients GetRequiredItemsList(const GIRecipe& recipe) const;
  // Returns whether the player lacks an item of the price that is sold in a store.
  bool HasStoreLinkElements(const Items& storePayments) const;
  bool HasStoreLinkElements(const GIRecipe& recipe) const;
  static constexpr int32_t MaxAtOnce = 50;  // purchases
  // Returns how many can be bought at once at the same price.
  int32_t GetMaxMultiPurchaseAmount(const StoreProductViewData& card) const;
  // Returns how many the player can pay, but no more than the limit or the number at the same price. productCost must
  // be above 0.
  static int32_t GetAmountWhenBelowLimit(int32_t costItemQuantity, int32_t productCost, int32_t limit,
                                         int32_t amountOfItemsWithSamePrice);
  bool IsItemMaxedOut(const StoreProductViewData& card) const;

  // ---- The character in 3D. Only one card can show one: the first card that requests it
  bool ReserveCharacterRenderTexture(const std::string& productId, const std::string& characterId);
  void ClearReservedCharacterRenderTexture() { _reservedCharacterModelProduct.clear(); }
  bool IsThisProductReservedForCharacterRenderTexture(const std::string& productId) const {
    return !productId.empty() && _reservedCharacterModelProduct == productId;
  }
  void RequestLoadCharacterRenderTexture(const std::string& productId, const std::string& characterId,
                                         bool isSpecialCharacterAnimation,
                                         Engine::Callback<void(bool isShown)> onLoadFinished);
  void UnloadCharacterRenderTexture();

  // When a store's cards are created, the rewards of all its products are requested together. Until these are known, no
  // card requests its own.
  bool HasLoadedMainRewards() const { return _storesBeingLoaded == 0; }
  Engine::Event<> OnMainRewardsLoaded;  // raised also if the server has refused

  // ---- Purchases. They return false if none has begun: another one is under way, or the player can't buy the product

  std::shared_ptr<GIBaseProduct> CurrentProduct;  // the last product that the player wanted to buy
  Engine::Event<> OnPurchaseSuccess;

  StoreFacade(Engine::Ref<StoreService> storeService, Engine::Ref<PurchasingStoreService> mobileStoreService);
  bool TryPurchaseStoreProduct(const Product& storeProduct, bool purchasedFromInterstitial, Ended onPurchaseEnded = {},
                               Engine::Callback<void(Engine::Callback<void()>)> onBeforePurchaseFinish = {});
  // For an offer of an in-app message.
  bool TryPurchaseQVTProduct(const std::string& messageId, std::shared_ptr<GIBaseProduct> product,
                             Ended onPurchaseEnded = {},
                             Engine::Callback<void(Engine::Callback<void()>)> refreshOffer = {});
  bool PurchaseGIConversionProduct(std::shared_ptr<GIConversionProduct> product);  // outside the stores
  void PurchaseStoreProductWithAds(const Product& storeProduct, const Client::ParsedServiceResponse& claim,
                                   Ended onPurchaseEnded = {});
  std::shared_ptr<StorePurchasedItemGroupData> GetPurchasedData(const GIBaseProduct& product,
                                                                const GIItemDropEntity::List& drops) const;
  // True if the player has paid with money, or the payment is deferred, and the product hasn't arrived yet.
  bool IsPaid(const StoreProduct& storeProduct) const;
  bool IsMobileStoreReady() const;
  // Tries to reach the app store again if necessary.
  void CheckPurchaseServiceInitialization();
  std::string GetDefaultBuyButtonText() const;

 protected:
  StoreFacade() = default;

 private:
  using Crate = std::shared_ptr<PlayerItemCrate>;
  using RemainingTime = Engine::Callback<int32_t()>;  // seconds; empty: there is no time limit

  bool IsActive(const StoreProduct& product) const;
  std::shared_ptr<StoreViewData> FromPlayerItemStore(const PlayerItemStore& store) const;
  RemainingTime GetRemainingTimeFunc(const PlayerItemStore& store) const;

  void AddCards(const PlayerItemStore& store, std::vector<Card>& cards);
  Card FromPromotion(const Product& storeProduct) const;
  void SetupStoreProductViewData(StoreProductViewData& card);
  void SetupEventStoreProductViewData(StoreProductViewData& card, const GIStoreOfferEvent& offer);
  void SetupPrice(StoreProductViewData& card) const;
  void UpdateProductRewardsCacheWithStoreProducts(const PlayerItemStore& store);
  void GetRewardsForPendingProducts(std::vector<Card> cards) const;
  void HandleMainRewards();
  void ResetProductsCache() { _loadedStores.clear(); }
  void OnTutorialCheckUpdate(const TutorialFinishedMessage& message);

  bool Begin(Purchase purchase);
  bool CanBegin(const Purchase& purchase) const;
  bool EnsureCanPay(const Purchase& purchase) const;

  void StartPurchaseCallback(const PurchaseProductResult& started);
  void PurchaseProductCallback(const MobilePurchase& payment);
  void EndPurchaseCallback(const PurchaseProductResult& finished);
  void OnTransactionProductPurchased();
  void OnConversionProductPurchased(const Purchase& purchase, const PurchaseProductResult& result, const Crate& crate);
  void OnProductPurchased(const Purchase& purchase, bool isBought);
  void ShowPurchased(const Purchase& purchase, const GIItemDropEntity::List& drops) const;

  std::unordered_set<std::string> _loadedStores;         // stores whose products' rewards are known or requested
  int32_t _storesBeingLoaded = 0;                        // how many stores' rewards are requested but not known yet
  std::string _reservedCharacterModelProduct;            // the product whose card shows the character; "": no card does
  std::unique_ptr<PurchaseTransactionResult> _purchase;  // the purchase that is under way; null: none
  Engine::Ref<StoreService> _storeService;
  Engine::Ref<PurchasingStoreService> _mobileStoreService;
};

}  // namespace Quib
