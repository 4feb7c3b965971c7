#pragma once

#include <set>

#include "source/Battle/Model/BattleGadget.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Inventory/IGadgetService.h"

namespace Quib {

namespace Client {
struct TBattleGadget;
struct TBlockedState;
struct TGadgetSetEffect;
struct TListPlayerGadgetsResponse;
struct TPlayerGadgetChange;
struct TUpdatePlayerGadgetsResponse;
template <class TR>
class TypedParsedServiceResponse;
}  // namespace Client
class ErrorHandlerMapping;
class FeatureItemService;
class GameItemService;
class GICharacterAttributeData;
class GIGadgetDrop;
class GIGadgetRarity;
class GIGadgetSet;
class InventoryService;
class PlayerItemGadget;
class TimedExecution;
enum class ECurrencyType : int32_t;
struct FeatureUnlockedMessage;
struct GadgetChange;
struct InventoryItemsMessage;

// The player's gadgets, and all that can be done with them. The player sees each change at once; the server confirms
// them in packages.
class GadgetService : public IGadgetService {
 public:
  using Gadget = std::shared_ptr<PlayerItemGadget>;
  using Gadgets = std::vector<Gadget>;
  using Drop = std::shared_ptr<GIGadgetDrop>;
  using Set = std::shared_ptr<GIGadgetSet>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  struct GadgetSetEquippedData {  // of the gadgets that a character wears
    std::shared_ptr<GIGadgetSet> GadgetSet;
    bool PartialSetEquipped = false, FullSetEquipped = false;
    int32_t GadgetCount = 1;
  };

  GadgetService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                Engine::Ref<GameItemService> gameItemService, Engine::Ref<FeatureItemService> featureItemService);
  ~GadgetService() override;
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  bool GadgetsIsUpdated = false;  // no change is being sent
  bool IsListGadgetsRequestDone = false;
  std::vector<ECurrencyType> TopBarCurrencyList;
  std::map<std::string, Gadgets> EquippedGadgetsByCharacter;
  std::shared_ptr<PlayerItem> ScrapMaterialCached;           // the material that recycling gives; null: it gives none
  Engine::Event<int32_t, const std::string&, const Gadget&>  // slot, character, gadget
      OnGadgetEquipped, OnGadgetUnequipped;
  Engine::Event<const Gadget&> OnGadgetLevelUp, OnAddFavorite, OnRemoveFavorite;
  Engine::Event<const Gadgets&> OnGadgetsRecycle;
  Engine::Event<const Ids&> OnGadgetsRecycleSuccess;
  Engine::Event<> OnGadgetsRollback, OnGadgetsRecycleRollback, OnGadgetSetMapChange;
  Engine::Event<> OnAllConfirmed;  // no change is being sent any more

  bool HasGadgetsFeature() const;
  // Sends all waiting changes at once.
  void RequestUpdateGadgets(Done onSuccess = {}, Done onError = {});
  Ids GetTopBarMaterialsList() const;

  // ---- The player's actions. `gadgetId` is the player item's. What isn't possible or can't be paid does nothing

  void Equip(int32_t slotIndex, const std::string& gadgetId, const std::string& characterId);
  void Unequip(int32_t slotIndex, const std::string& gadgetId);
  void Switch(int32_t slotIndex, const std::string& gadgetToUnequipId, const std::string& gadgetToEquipId);
  void LevelUp(const std::string& gadgetId, int32_t newLevel, Done onSuccess, Done onError);
  void AddFavorite(const std::string& gadgetId);
  void RemoveFavorite(const std::string& gadgetId);
  void MarkGadgetAsViewed(const std::string& gadgetId);
  void ConvertToScrap(const Gadgets& gadgets);

  // ---- Costs

  std::optional<GIQuantifiedGameItemReference> GetCostToUnequip(const PlayerItemGadget& gadget) const;
  using Payment = Engine::OrderedMap<std::string, int32_t>;  // amounts by item
  // Returns nothing if that level can't be reached.
  std::optional<Payment> CostToLevelUp(const PlayerItemGadget& gadget, int32_t newLevel) const;
  bool CanLevelUp(const Gadget& gadget) const;
  int32_t GetScrapConversionAmount(const PlayerItemGadget& gadget) const;

  // ---- Looking up. Null: there is none

  Gadget GetPlayerGadget(const std::string& gadgetId) const;
  Gadgets GetPlayerGadgets() const;
  int32_t CountSuperfluous() const;                                 // more than the player may have
  Gadgets GetPlayerGadgetsBySetId(const std::string& setId) const;  // a base set includes the sets based on it
  Gadgets GetPlayerGadgetsByRarity(const std::string& rarityId) const;
  Gadgets GetUnequippedGadgets() const;
  Gadgets GetUnequippedGadgetsBySetId(const std::string& setId) const;
  Gadgets GetUnequippedGadgetsByRarity(const std::string& rarityId) const;  // an empty id: any rarity
  Gadgets GetUnequippedAndNonFavoriteGadgets() const;
  Gadgets GetUnequippedAndNonFavoriteGadgetsBySetId(const std::string& setId) const;
  Gadgets GetUnequippedAndNonFavoriteGadgetsByRarity(const std::string& rarityId) const;
  bool HasNoGadgetsEquipped(const std::string& characterId) const;
  Set GetGadgetSetById(const std::string& setId) const;
  std::shared_ptr<GIGadgetRarity> GetGadgetRarityById(const std::string& rarityId) const;
  Drop GetGadgetDropByKey(const std::string& dropKey) const;
  std::vector<Drop> GetAllDropsList() const;
  int32_t GetOwnedAmountOfGadgetDrop(const GIGadgetDrop& drop) const;
  int32_t GetOwnedAmountOfGadgetDrop(const PlayerItemGadget& gadget) const;

  bool HasGadgetDrop(const Client::TPlayerGadget& playerGadget) const override;
  std::shared_ptr<PlayerItem> CreatePlayerGadgetFrom(const Client::TPlayerGadget& playerGadget) override;
  std::string GetGadgetDropItemId(const std::string& rarityId, const std::string& setId) const override;

  // ---- Boosts and effects. Characters are named by their ids in the catalogue; an empty result means no gadgets

  virtual const Gadgets& GetGadgetsEquippedByCharacter(const std::string& characterId) const;
  virtual Battle::StatBoosts GetTotalGadgetBoostsByCharacter(const std::string& characterId) const;
  virtual std::vector<GadgetSetEquippedData> GetGadgetSetData(const std::string& characterId) const;
  virtual std::vector<GadgetSetEquippedData> GetGadgetSetDataFromBattleGadgets(
      const std::vector<Client::TBattleGadget>& gadgets) const;
  static void SortGadgetSetDataList(std::vector<GadgetSetEquippedData>& sets, bool ascend);
  using SetCounts = std::vector<std::pair<Set, int32_t>>;  // a gadget counts for its set and for the base of that set
  SetCounts CountGadgetsBySet(const std::vector<Battle::BattleGadget>& gadgets) const;
  virtual bool CanCharacterUseGadgetSetEffect(const Client::TGadgetSetEffect& effect,
                                              const std::string& characterId) const;
  // Returns the set whose effect gives the skill, and how many of its gadgets the effect takes. Null if no set gives
  // it.
  virtual std::pair<std::shared_ptr<GIGadgetSet>, int32_t> GetGadgetSetBySkill(const std::string& skillId) const;
  bool IsBaseSet(const std::string& setId) const;
  std::string GetBaseSetId(const std::string& setId) const;  // a set without a base is its own
  bool PlayerHasGadgetsWithBaseSet() const;
  // An effect that only some characters may use.
  const Client::TGadgetSetEffect* GetRestrictedSetEffect(const GIGadgetSet& set) const;
  std::string GetRestrictedSkillLocKey(const GIGadgetSet& set) const;  // empty if there is none
  // The gadgets of each character in the battle that begins.
  using BattleGadgets = std::map<std::string, std::vector<Battle::BattleGadget>>;
  virtual void CacheCurrentBattleCharactersGadgets(BattleGadgets attackers, BattleGadgets defenders);
  std::vector<Battle::BattleGadget> GetBattleGadgetsByCharacter(const std::string& characterId,
                                                                Battle::EVadovTeam team) const;

  // The sum of a character's gadget boosts, read from a file that describes a battle. Values that are no numbers are
  // skipped.
  static Battle::StatBoosts ParseGadgetsTotalBoostsFrom(const Engine::Any& characterJson);

  // ---- Descriptions

  using Bonuses = std::vector<GadgetSetDescriptionContext>;
  // Returns a placeholder for each stat of a gadget whose stats aren't drawn yet.
  std::vector<SubStatContext> GetRandomSubStatDescriptions(const GIGadgetRarity& rarity) const;
  std::vector<SubStatContext> GetSubStatsContexts(const PlayerItemGadget& gadget) const;
  std::vector<LevelUpSubStatContext> GetLevelUpSubStatsContexts(const PlayerItemGadget& gadget,
                                                                const Battle::StatBoosts& previousSubStats) const;
  Bonuses GetRawGadgetSetBonusDescriptions(const GIGadgetSet& set, bool isRewardPreview) const;
  int32_t CurrentGadgetsCountBySet(const std::string& characterId, const GIGadgetSet& set) const;
  // Returns nothing if the effect has nothing to show.
  std::optional<GadgetSetDescriptionContext> GetGadgetSetEffectDescriptionContext(
      const Client::TGadgetSetEffect& effect, int32_t count, const std::string& characterId, bool onlyShowSkills) const;
  Bonuses GetSingleGadgetSetDescriptionsContexts(const GIGadgetSet& set, int32_t count, int32_t baseCount,
                                                 const std::string& characterId, bool includeBaseSet,
                                                 bool onlyShowSkills) const;
  std::vector<std::string> GetGadgetsTotalBoostsDescriptions(const std::string& characterId) const;
  std::vector<GadgetSetDescriptionItemContext> GetGadgetSetDescriptionItemContexts(
      const std::string& characterId) const;
  std::vector<GadgetSetDescriptionItemContext> GetGadgetSetDescriptionItemContexts(
      const GICharacterAttributeData& predefinedAttacker) const;
  // The values are in ten-thousandths.
  std::string GetGadgetNextStatDescription(Battle::EStatBoostType boostType, int64_t currentValue, int32_t minNextValue,
                                           int32_t maxNextValue) const;
  void SortGadgets(Gadgets& gadgets, EGadgetSortType sortType, bool ascend) const;  // ascend: the best first

  // ---- Characters that fight or defend somewhere, and must keep their gadgets

  void BlockToons(const Ids& characterIds, Client::TEBlockedReason reason, const std::string& context = "") override;
  void MarkListOutdated() override { _isListOutdated = HasGadgetsFeature(); }
  void UnblockToons(const Ids& characterIds, Client::TEBlockedReason reason, const std::string& context = "");
  void UnblockAllToons(Client::TEBlockedReason reason, const std::string& context = "");
  // Returns null if the gadgets may be changed.
  const std::vector<Client::TBlockedState>* TryGetCharacterBlockedStateList(const std::string& characterId) const;
  bool IsBlockedToon(const std::string& characterId) const { return TryGetCharacterBlockedStateList(characterId); }
  std::vector<std::string> GetBlockedReasons(const std::string& characterId) const;  // in the player's language

 private:
  using Items = std::vector<std::shared_ptr<PlayerItem>>;
  using Effects = std::vector<const Client::TGadgetSetEffect*>;
  struct IndexedGadget {
    Gadget Item;
    std::string Wearer;  // the character under which it is indexed; the gadget itself may have another one by now
  };

  // ---- Loading
  void RequestListOnceAllowed();
  void RequestList(Done onFinish, EServiceErrorGroup group);
  void ApplyList(const Client::TListPlayerGadgetsResponse& response);
  void ReadCatalogue(const std::shared_ptr<const Client::TListPlayerGadgetsResponse>& response);
  void HandleFeature(const FeatureUnlockedMessage& message);
  void SetScrapMaterial(const Client::TListPlayerGadgetsResponse& response);
  void CheckInventoryLimit();
  std::string DescribeWorn(const std::string& characterId) const;

  // ---- Indexing
  void HandleItems(InventoryItemsMessage& message);
  bool AddToIndex(const Gadget& gadget);
  bool RemoveFromIndex(const std::string& gadgetId);
  void IndexByCharacter(IndexedGadget& indexed, const std::string& wearer);
  Ids WithBaseSets(const std::string& setId) const;

  // ---- Sending changes
  void Change(const Gadget& gadget, Client::TPlayerGadgetChange record, Payment price = {});
  void SendWhenFull();
  void SendWaiting() { RequestUpdateGadgets(); }
  void Confirm(int32_t package, const Client::TypedParsedServiceResponse<Client::TUpdatePlayerGadgetsResponse>& reply);
  void RollBack(int32_t package);
  std::vector<GadgetChange> ExtractFailed(int32_t package);
  void Undo(const std::vector<GadgetChange>& changes);
  void ReloadOutdated();
  void HandleTimer();
  void EndPackage();
  Items WithChanges(const std::vector<Client::TPlayerGadget>& records);
  void DeductPendingCosts(const Items& items);
  void SyncScrapMaterial();

  // ---- Changes by the player
  bool CanPay(const Payment& price) const;
  void Pay(const Payment& price, int32_t sign = 1);
  Payment CostToUnequip(const Gadgets& gadgets) const;
  void PutOn(int32_t slotIndex, const Gadget& gadget, const std::string& characterId);
  void TakeOff(int32_t slotIndex, const Gadget& gadget);
  void SetFavorite(const std::string& gadgetId, bool isFavorite);

  // ---- Sets
  SetCounts CountSets(const Ids& setIds) const;
  Ids SetsWornBy(const std::string& characterId) const;
  static std::vector<GadgetSetEquippedData> ActiveSets(const SetCounts& counts);
  static Effects SortEffects(const GIGadgetSet& set, const GIGadgetSet* baseSet = nullptr);

  // ---- Blocks
  void HandleBlockedErrorClosed();

  // The inventory shows the server's last state with these changes applied to it.
  std::vector<GadgetChange> _changes;    // not confirmed by the server yet, the oldest first
  int32_t _lastPackage = 0;              // the number of the last package in which changes were sent
  int32_t _pendingCalls = 0;             // packages, and reloads of what may be outdated
  int32_t _inventoryLimit = 0;           // the most gadgets that the player may have; 0: any number
  bool _isListOutdated = false;          // the player's gadgets have to be loaded again
  std::set<std::string> _outdatedItems;  // items to load again, since failed changes may have consumed them
  std::shared_ptr<TimedExecution> _requestTimer;
  std::unordered_map<std::string, IndexedGadget> _gadgetsById;  // by the gadget's id
  std::unordered_map<std::string, Gadgets> _gadgetsBySet;
  Engine::OrderedMap<std::string, Drop> _drops;  // by drop key
  std::unordered_map<std::string, std::pair<Set, int32_t>> _setsBySkill;
  std::map<std::string, Ids> _charactersByItemGroup;  // the characters that may use restricted effects
  std::map<std::string, std::vector<Client::TBlockedState>> _blockedCharacters;
  BattleGadgets _attackersGadgets, _defendersGadgets;
  Engine::Ref<ErrorHandlerMapping> _errorMapping;  // kept here, since its listeners end with it
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<FeatureItemService> _featureItemService;
};

}  // namespace Quib
