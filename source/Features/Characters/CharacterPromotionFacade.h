#pragma once

#include <vector>

#include "source/Features/Characters/CharacterPromotionService.h"
#include "source/Features/Store/CharacterPromotionDuplicatesUpgradesData.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class CharacterDataInfo;
class CharacterFacade;
class GameItemFacade;
class GIBaseItem;
class GlobalTimeFacade;
class InventoryFacade;
struct DataModelUpdated;
struct FeatureUnlockedMessage;
struct InventoryItemsMessage;
struct PromotionStoreProduct;

// Promotions: buying and owning them, and what players get in exchange for those that they already own.
class CharacterPromotionFacade : public Engine::Object {
 public:
  using Rewards = std::vector<std::shared_ptr<PromotionRewardData>>;
  using Duplicates = std::vector<std::shared_ptr<CharacterPromotionDuplicatesUpgradesData>>;

  CharacterPromotionFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<CharacterFacade> characterFacade,
                           Engine::Ref<CharacterPromotionService> characterPromotionService,
                           Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<GameItemFacade> gameItemFacade,
                           Engine::Ref<InventoryService> inventoryService);

  bool IsNewPromotion(const std::string& characterId, int32_t dropLevel) const;
  bool HasDuplicateOrUpgradePromotions(const Rewards& rewards) const;
  void CreateDuplicatesUpgradesData(const Rewards& rewards, Duplicates& result) const;
  std::shared_ptr<DefaultRewardData> GetDefaultRewardByPromotionLevel(int32_t promotionLevel) const;  // null: nothing
  void UpdateOldOwnedPromotionLevel(const Rewards& rewards);
  void RequestOwnedCharacterPromotions();  // reads the player's promotions from the server
  void ActivatePromotion(const std::shared_ptr<CharacterDataInfo>& character);

  // ---- The store with changing offers

  Engine::Event<> OnRotationStoreConfigUpdate;  // the offers have changed
  void RequestOffersUpdate();
  void RequestOffersRefresh();  // asks for confirmation first, because new offers cost something
  bool GetCanRefresh() const { return _storeConfig && _storeConfig->CanRefresh; }
  int32_t GetCurrentPriceToRefresh() const;
  std::shared_ptr<GIBaseItem> GetRefreshCost() const;  // the item that a refresh costs; null: there is no such store
  int32_t GetRemainingTimeUntilRefresh() const;        // seconds
  std::shared_ptr<GIItemDropEntity> GetCost(int32_t promotionLevel) const;  // null: none of that level is sold
  int32_t GetRemainingPurchases(int32_t purchasesCount) const;
  // Returns whether a request was sent. If so, `ended` is called. A purchase with gems must be confirmed by the player
  // before this call.
  bool PurchaseOffer(const PromotionStoreProduct& storeProduct, Engine::Callback<void(bool isBought)> ended = {});

 private:
  using Offer = std::shared_ptr<const PromotionStoreProduct>;

  void HandleFeature(const FeatureUnlockedMessage& message);
  void HandleDataModel(const DataModelUpdated& message);
  void HandleItems(InventoryItemsMessage& message);
  void Load(bool unrestricted);
  void RetryLater();
  void ApplyConfig(const std::shared_ptr<CharacterPromotionRatesConfig>& rates,
                   const std::shared_ptr<PromotionStoreConfig>& store);
  void ReadOffers(Engine::Callback<void()> ended);  // always calls `ended`; _hasCurrentOffers says whether they came
  void ApplyStoreInfo(const RotationStoreInfo& info);
  void RequestOwned(bool unrestricted, bool areSeen);
  bool EnsureCanPay(const std::string& itemId, int32_t amount) const;
  void PurchaseIfOffered(const Offer& offer, Engine::Callback<void(bool isBought)> ended);
  void ReloadOffers();
  void ShowRewards(const Offer& offer);

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<CharacterFacade> _characterFacade;
  Engine::Ref<CharacterPromotionService> _characterPromotionService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<InventoryService> _inventoryService;
  bool _isFeatureAvailable = false, _isConfigured = false;
  std::shared_ptr<PromotionStoreConfig> _storeConfig;                     // null: there is no such store
  std::shared_ptr<CharacterPromotionRatesConfig> _conversionRatesConfig;  // null: nothing is given in exchange
  RotationStoreInfo _storeInfo;
  bool _hasCurrentOffers = false;  // false: the server may have other offers by now
  ServerAlarm _nextOffers{Engine::Bind<&CharacterPromotionFacade::RequestOffersUpdate>(this)};
};

}  // namespace Quib
