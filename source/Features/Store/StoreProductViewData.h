#pragma once

#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreViewData.h"

namespace Quib {

class GIBaseItem;
class GIItemDropEntity;
class RewardInfoList;
enum class ERewardIconRule : int32_t;

// The part of a card's data that is copied when there is newer data for the same product.
struct StoreProductCard {
  std::string StoreId, ProductId;
  std::string UniqueEventId;  // of the offer
  std::string BackgroundAssetPath, MainIconAssetPath, MainIconUrl;
  std::string Name, Description;  // in the player's language
  std::string ItemName;           // the catalogue's
  StoreProductType ProductType = StoreProductType::TransactionProduct;
  std::shared_ptr<GIBaseItem> CostItem;    // none: paid with money
  std::string CostAmount;                  // the price; "12 / 30" if it is 30 of a material, of which the player has 12
  std::shared_ptr<GIBaseItem> RewardItem;  // none: the product gives several items
  std::string RewardAmount;
  int32_t NotificationValue = 0;
  Engine::Callback<bool()> CanPurchaseFunc;
  using Ended = Engine::Callback<void(bool isBought)>;
  Engine::Callback<bool(Ended ended)> PurchaseProductAction;  // returns whether a purchase has begun
  std::string OriginalPrice;                                  // struck through; "": none
  bool IsLimitedPurchase = false;
  int32_t RemainingPurchases = 0;
  int32_t CurrentMaterialAmount = 0;  // nothing sets it
  std::string BadgeAssetPath, BadgeText, RibbonAssetPath, RibbonText;
  Engine::Callback<int32_t()> GetOfferRemainingTimeFunc;  // seconds; empty: there is no time limit
  bool DisplayTimer = false;
  // Only for one kind of item; MaxPossibleAmountOwned only for a character's pieces; -1: unknown.
  int32_t AmountOwned = -1, MaxPossibleAmountOwned = -1;
  bool IsUnlockedCharacter = false, IsMaxQualityCharacter = false;
  int32_t CharacterQuality = 0;
  bool IgnoreQuantityCap = false, IsVideoRewardOffer = false;
};

// What the card of a product shows.
class StoreProductViewData : public Engine::Object, public StoreProductCard {
 public:
  const std::shared_ptr<StoreProduct> Product;
  Engine::Event<StoreProductViewData&> OnStoreProductViewDataUpdated;
  std::shared_ptr<GIItemDropEntity> DropCost;                           // of a promotion
  std::shared_ptr<const Quib::PromotionStoreProduct> PromotionProduct;  // none: the product isn't a promotion
  bool ShowSpecialButton = false;
  ERewardIconRule RewardIconRule = {};  // whether the rewards or the description are shown
  bool UseLegacyLayout = false, IsHighlighted = false;
  std::shared_ptr<Quib::RewardInfoList> RewardInfoList;  // none: not yet known
  bool IgnoreTryGetProductReward = false;
  bool ShowCharacterModel = false, IsSpecialCharacterAnimation = false;
  std::string CharacterModelId;
  bool IsOnScreen = false;  // a card shows it

  explicit StoreProductViewData(std::shared_ptr<StoreProduct> product) : Product(std::move(product)) {}
  EDataRefreshType CompareWith(const StoreProductViewData* other) const;
  void CopyFrom(const StoreProductViewData& newer, bool notifies);
  void UpdateRewardInfoList(std::shared_ptr<Quib::RewardInfoList> rewardInfoList);
  void ForceViewDataUpdate() { OnStoreProductViewDataUpdated.Raise(*this); }
  bool HasInfinitePurchases() const { return RemainingPurchases == -1 || RemainingPurchases == 0; }
  int32_t GetProductCost() const;  // 0: the price isn't a whole number
  // Adds separators to a price or an amount; other texts stay as they are.
  static std::string WithCommas(const std::string& text);
  static std::string ProductTypeToString(StoreProductType type);  // for analytics; "" of a promotion
};

}  // namespace Quib
