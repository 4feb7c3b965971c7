#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

class FeatureItemService;
class GameItemFacade;
class GIBaseItem;
class GIExperience;
class GIItemDropEntity;
class GILevelCurve;
class GIModel;
class GIPotion;
class GIRecipe;
class GIRecipeOpenGacha;
class GIRecipeUpgradePlayerLevel;
class InventoryService;
class PlayerItemBank;
class PlayerItemCrate;
struct EnergyCacheReadyMessage;
struct InventoryItemsMessage;
struct PurchasedItemMessage;
struct WarEnergyItemUpdatedMessage;
enum class PlayerFeatureType : int32_t;

// Gives the rest of the game access to the player's inventory. Keeps the values that screens read most often, and
// notifies everybody of each change.
class InventoryFacade : public Engine::Object {
 public:
  using Item = std::shared_ptr<PlayerItem>;
  using Items = std::vector<Item>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Done = Engine::Callback<void()>;
  using ModelOverrides = std::unordered_map<std::string, std::shared_ptr<GIModel>>;  // by the catalogue's ids

  struct CurrencyFilter {
    int32_t Gold = 0, Gem = 0, Trophy = 0, Mask = 0;
    std::string GoldId, GemId, TrophyId, MaskId;
    int32_t GetCurrencyAmountById(std::string_view currencyId) const;  // 0 for any other currency
    void Update(const Items& items);
  };
  struct TokenFilter {
    static constexpr std::string_view STAT_BOOST_V1_ARENA_MATERIAL_ID = "e52667d6-ec2d-9012-8ad2-974474469e03",
                                      STAT_BOOST_V2_ALLIANCE_WARS_MATERIAL_ID = "b76df546-1210-d21c-6ff7-d66595ff53bc",
                                      PROMOTION_CREDIT_ID = "766052b0-a361-4c29-b533-61f1f72c4bfe",
                                      FINE_PROMOTION_CREDIT_ID = "d746871f-cb8c-3051-cb96-05ddd82e4d72",
                                      SUPERIOR_PROMOTION_CREDIT_ID = "87aff90d-cc06-e10b-29f6-42b4239d7896",
                                      WarCoinMaterialId = "281d9e61-165d-945a-854f-a22939a82242";
    int32_t Tickets = 0, GoldenTickets = 0, CampaignEnergy = 0;
    std::string TickedId, GoldenTickedId, CampaignEnergyId;
    int32_t StatBoostV1Arena = 0, StatBoostV2AllianceWars = 0, WarCoin = 0;
    int32_t PromotionCredit = 0, FinePromotionCredit = 0, SuperiorPromotionCredit = 0;
    int32_t WarEnergy = 0, TotalWarEnergy = 0;
    std::string WarEnergyId;
    void Update(const Items& items);
  };
  struct PlayerExperienceFilter : Engine::Object {
    std::string ProgressionItemId, AccountExpId;
    int32_t CurrentLevelXp = 0, TargetLevelXp = 0, TotalXp = 0, Level = 0, MaxLevel = 0;
    int32_t BattleEnergyTotal = 0, CampaignEnergyTotal = 0;
    std::shared_ptr<GIExperience> Experience;      // the experience that each level needs
    std::shared_ptr<GILevelCurve> EnergyPerLevel;  // the campaign energy at each level
    void Update(const Items& items);
  };

  InventoryFacade(Engine::Ref<InventoryService> inventoryService, Engine::Ref<GameItemFacade> gameItemFacade,
                  Engine::Ref<FeatureItemService> featureItemService);
  void Initialize();

  CurrencyFilter Currency;
  TokenFilter Token;
  PlayerExperienceFilter PlayerExperience;

  // ---- What the player has

  Item GetItem(std::string_view gameItemId) const;  // null if the player has none
  Items GetItems(const std::unordered_set<std::string>& gameItemIds) const;
  Item GetItemByPlayerItemId(std::string_view playerItemId) const;
  template <class T>
  std::shared_ptr<T> GetItemByPlayerItemId(std::string_view playerItemId) const {
    return std::dynamic_pointer_cast<T>(GetItemByPlayerItemId(playerItemId));
  }
  const Items& GetItemsByType(EPlayerItemType type) const;
  template <class T>
  std::vector<std::shared_ptr<T>> GetItemsByType(EPlayerItemType type) const {
    std::vector<std::shared_ptr<T>> items;
    for (const Item& item : GetItemsByType(type)) {
      if (auto typed = std::dynamic_pointer_cast<T>(item)) items.push_back(std::move(typed));
    }
    return items;
  }
  template <class T = PlayerItem>
  std::shared_ptr<T> GetFirstOrDefaultItemByType(EPlayerItemType type) const {
    const Items& items = GetItemsByType(type);
    return items.empty() ? nullptr : std::dynamic_pointer_cast<T>(items[0]);
  }
  Items GetAllItems() const;
  virtual int32_t GetItemQuantity(const std::string& gameItemId) const;  // 0 if the player has none
  Item GetRemovedItemsByType(EPlayerItemType type) const;                // the oldest one that the server has removed
  void RefreshRemovePlayerItemList(const PlayerItem& removedItem);
  bool IsPlayerFeatureAvailable(PlayerFeatureType feature) const;
  PlayerFeatureType GetFeatureTypeFromPlayerItemType(EPlayerItemType type) const;
  bool HasFtueCompletedItem() const;
  // Models that replace those of the catalogue. The event tells which character's models have changed.
  ModelOverrides& GetGameItemOverrides() const;
  Engine::Event<const std::string&>& OnGameItemOverridesForCharacterUpdated() const;
  std::string GetFormattedAmount(int32_t quantity, const std::shared_ptr<GIBaseItem>& gameItem) const;

  // ---- What the player does

  bool PlayerLevelUp(const PlayerItem& experience);  // returns whether the level-up has begun
  void ExecuteLevelUp(const GIRecipeUpgradePlayerLevel& recipe);
  void CheckAutoClaimedItems(const Items& items);
  void CheckCharacterLevelUp(Items& items);              // removes those that are about to level up from `items`
  bool UnlockCharacter(const std::string& characterId);  // true if the player has enough pieces and the call is sent
  void UpgradeCharacterLevel(const std::string& characterId, const std::string& recipeId, Done failed = {});
  void ConsumePotions(const std::string& characterId, const std::string& recipeId,
                      const std::vector<std::shared_ptr<GIPotion>>& potions,
                      Engine::Callback<void(bool isDone)> callback);
  void RequestAssignCrate(const std::shared_ptr<PlayerItemCrate>& crate, const std::shared_ptr<PlayerItemBank>& bank,
                          const std::vector<std::string>& defenderIds);  // ids of player items
  void RequestDiscardCrate(const std::string& playerCrateId);
  void RequestOpenCrate(const std::shared_ptr<PlayerItemBank>& bank, const std::shared_ptr<PlayerItemCrate>& crate,
                        const std::string& recipeId, Done onSuccess, Done onError);
  void RequestInstantOpenCrate(const std::shared_ptr<PlayerItemBank>& bank,
                               const std::shared_ptr<PlayerItemCrate>& crate, const std::string& recipeId,
                               Done onSuccess, Done onError);
  void ConsumeTicket(const GIRecipeOpenGacha& recipe);
  // Gives the tickets back at once, then asks the server how many there are.
  void UndoConsumeTicket(const GIRecipeOpenGacha& recipe);

  void RefreshItemByUniqueId(const std::string& itemId, Engine::Callback<void(const Items&)> callback);
  void RequestLiveOpsEventsUpdate(Done callback);
  void UpdateSharedModels(Done onUpdate);
  void UpdatePlayerModels(Done onUpdate);
  void ClearCachedData();

  void UpdateFilters(const Items& items);

 private:
  void OnInventoryItemsMessage(InventoryItemsMessage& message);
  void OnPurchasedItemsMessage(const PurchasedItemMessage& message);
  void OnWarEnergy(const WarEnergyItemUpdatedMessage& message);
  void OnEnergies(const EnergyCacheReadyMessage&);
  void ReadCatalogue();
  bool HasAll(const GIRecipe& recipe, const std::string& defaultItemId = "") const;
  bool HasFailedToRise(const std::string& id, int32_t level, int32_t totalExperience) const;
  void AllowAnotherRise();
  Engine::Callback<void(const Drops&)> Opened(const std::shared_ptr<PlayerItemBank>& bank,
                                              const std::shared_ptr<PlayerItemCrate>& crate, Done onSuccess);

  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<FeatureItemService> _featureItemService;
  // By character: the level from which a level-up has been requested.
  std::unordered_map<std::string, int32_t> _requestedCharacterLevels;
  std::unordered_map<std::string, int32_t> _spentTickets;  // not confirmed by the server yet
  // The player's level at the last payment for a level-up, and at the last request for one.
  int32_t _paidLevel = 0, _requestedLevel = 0;
  // Failed level-ups of characters and of the player: the level and the experience at that time. They are tried again
  // once there is more experience.
  std::unordered_map<std::string, std::pair<int32_t, int32_t>> _failedLevelUps;
  std::unordered_map<std::string, std::pair<int32_t, int32_t>> _retriedLevelUps;  // were allowed a second attempt
};

}  // namespace Quib
