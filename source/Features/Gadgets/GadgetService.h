#pragma once

#include "source/Battle/Model/VadovCharacterFactory.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Inventory/IGadgetService.h"

namespace Quib {

namespace Client {
struct TBattleGadget;
struct TBlockedState;
struct TGadgetSetEffect;
}  // namespace Client
class GICharacterAttributeData;
class GIGadgetDrop;
class GIGadgetRarity;
class GIGadgetSet;
class PlayerItemGadget;
enum class ECurrencyType : int32_t;
struct GadgetItemContext;

// What the player's gadgets can do, and what he does with them. He sees each change at once; the server confirms them in
// packages.
class GadgetService : public IGadgetService {
 public:
  using IGadgetService::IGadgetService;
  using Gadget = std::shared_ptr<PlayerItemGadget>;
  using Gadgets = std::vector<Gadget>;
  using Drop = std::shared_ptr<GIGadgetDrop>;
  using Set = std::shared_ptr<GIGadgetSet>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;
  struct GadgetSetEquippedData {  // of gadgets that somebody wears
    std::shared_ptr<GIGadgetSet> GadgetSet;
    bool PartialSetEquipped = false, FullSetEquipped = false;
  };

  int32_t InventoryLimit = 0;     // as many as he may hold
  bool GadgetsIsUpdated = false;  // no change is on its way
  bool IsListGadgetsRequestDone = false;
  std::vector<ECurrencyType> TopBarCurrencyList;
  std::map<std::string, Gadgets> EquippedGadgetsByCharacter;
  std::shared_ptr<PlayerItem> ScrapMaterialCached;           // what recycling pays; null: unknown
  Engine::Event<int32_t, const std::string&, const Gadget&>  // slot, character, gadget
      OnGadgetEquipped, OnGadgetUnequipped;
  Engine::Event<const Gadget&> OnGadgetLevelUp, OnAddFavorite, OnRemoveFavorite;
  Engine::Event<const Gadgets&> OnGadgetsRecycle;
  Engine::Event<const Ids&> OnGadgetsRecycleSuccess;
  Engine::Event<> OnGadgetsRollback, OnGadgetsRecycleRollback, OnGadgetSetMapChange;

  bool HasGadgetsFeature() const { Engine::NotBuilt("GadgetService::HasGadgetsFeature"); }
  void RequestUpdateGadgets(Done /*onSuccess*/ = {}, Done /*onError*/ = {}) {  // all changes that wait, at once
    Engine::NotBuilt("GadgetService::RequestUpdateGadgets");
  }
  Ids GetTopBarMaterialsList() const { Engine::NotBuilt("GadgetService::GetTopBarMaterialsList"); }

  // ---- What the player does. A gadget is named by the player's item
  void Equip(int32_t /*slotIndex*/, const std::string& /*gadgetId*/, const std::string& /*characterId*/) {
    Engine::NotBuilt("GadgetService::Equip");
  }
  void Unequip(int32_t /*slotIndex*/, const std::string& /*gadgetId*/) { Engine::NotBuilt("GadgetService::Unequip"); }
  void Switch(int32_t /*slotIndex*/, const std::string& /*gadgetToUnequipId*/, const std::string& /*gadgetToEquipId*/) {
    Engine::NotBuilt("GadgetService::Switch");
  }
  void LevelUp(const std::string& /*gadgetId*/, int32_t /*newLevel*/, Done /*onSuccess*/, Done /*onError*/) {
    Engine::NotBuilt("GadgetService::LevelUp");
  }
  void AddFavorite(const std::string& /*gadgetId*/) { Engine::NotBuilt("GadgetService::AddFavorite"); }
  void RemoveFavorite(const std::string& /*gadgetId*/) { Engine::NotBuilt("GadgetService::RemoveFavorite"); }
  void MarkGadgetAsViewed(const std::string& /*gadgetId*/) { Engine::NotBuilt("GadgetService::MarkGadgetAsViewed"); }
  void ConvertToScrap(const Gadgets& /*gadgets*/) { Engine::NotBuilt("GadgetService::ConvertToScrap"); }

  // ---- What it costs
  std::optional<GIQuantifiedGameItemReference> GetCostToUnequip(const PlayerItemGadget& /*gadget*/) const {
    Engine::NotBuilt("GadgetService::GetCostToUnequip");
  }
  bool CanLevelUp(const Gadget& /*gadget*/) const { Engine::NotBuilt("GadgetService::CanLevelUp"); }
  int32_t GetScrapConversionAmount(const PlayerItemGadget& /*gadget*/) const {  // -1: unknown
    Engine::NotBuilt("GadgetService::GetScrapConversionAmount");
  }

  // ---- Looking up. Null: there is none
  Gadget GetPlayerGadget(const std::string& /*gadgetId*/) const { Engine::NotBuilt("GadgetService::GetPlayerGadget"); }
  Gadgets GetPlayerGadgets() const { Engine::NotBuilt("GadgetService::GetPlayerGadgets"); }
  Gadgets GetPlayerGadgetsBySetId(const std::string& /*setId*/) const {  // of a base set: also of those based on it
    Engine::NotBuilt("GadgetService::GetPlayerGadgetsBySetId");
  }
  Gadgets GetPlayerGadgetsByRarity(const std::string& /*rarityId*/) const {
    Engine::NotBuilt("GadgetService::GetPlayerGadgetsByRarity");
  }
  Gadgets GetUnequippedGadgets() const { Engine::NotBuilt("GadgetService::GetUnequippedGadgets"); }
  Gadgets GetUnequippedGadgetsBySetId(const std::string& /*setId*/) const {
    Engine::NotBuilt("GadgetService::GetUnequippedGadgetsBySetId");
  }
  Gadgets GetUnequippedGadgetsByRarity(const std::string& /*rarityId*/) const {  // "": of any
    Engine::NotBuilt("GadgetService::GetUnequippedGadgetsByRarity");
  }
  Gadgets GetUnequippedAndNonFavoriteGadgets() const {
    Engine::NotBuilt("GadgetService::GetUnequippedAndNonFavoriteGadgets");
  }
  Gadgets GetUnequippedAndNonFavoriteGadgetsBySetId(const std::string& /*setId*/) const {
    Engine::NotBuilt("GadgetService::GetUnequippedAndNonFavoriteGadgetsBySetId");
  }
  Gadgets GetUnequippedAndNonFavoriteGadgetsByRarity(const std::string& /*rarityId*/) const {
    Engine::NotBuilt("GadgetService::GetUnequippedAndNonFavoriteGadgetsByRarity");
  }
  bool HasNoGadgetsEquipped(const std::string& /*characterId*/) const {
    Engine::NotBuilt("GadgetService::HasNoGadgetsEquipped");
  }
  Set GetGadgetSetById(const std::string& /*setId*/) const { Engine::NotBuilt("GadgetService::GetGadgetSetById"); }
  std::shared_ptr<GIGadgetRarity> GetGadgetRarityById(const std::string& /*rarityId*/) const {
    Engine::NotBuilt("GadgetService::GetGadgetRarityById");
  }
  Drop GetGadgetDropByKey(const std::string& /*dropKey*/) const {
    Engine::NotBuilt("GadgetService::GetGadgetDropByKey");
  }
  std::vector<Drop> GetAllDropsList() const { Engine::NotBuilt("GadgetService::GetAllDropsList"); }
  int32_t GetOwnedAmountOfGadgetDrop(const GIGadgetDrop& /*drop*/) const {
    Engine::NotBuilt("GadgetService::GetOwnedAmountOfGadgetDrop");
  }
  int32_t GetOwnedAmountOfGadgetDrop(const PlayerItemGadget& /*gadget*/) const {
    Engine::NotBuilt("GadgetService::GetOwnedAmountOfGadgetDrop");
  }

  // ---- What they give. Characters are told by their ids in the catalogue. Empty: he wears nothing.
  virtual const Gadgets& GetGadgetsEquippedByCharacter(const std::string& characterId) const;
  virtual Battle::StatBoosts GetTotalGadgetBoostsByCharacter(const std::string& characterId) const;
  virtual std::vector<GadgetSetEquippedData> GetGadgetSetData(const std::string& characterId) const;
  virtual std::vector<GadgetSetEquippedData> GetGadgetSetDataFromBattleGadgets(
      const std::vector<Client::TBattleGadget>& gadgets) const;
  virtual bool CanCharacterUseGadgetSetEffect(const Client::TGadgetSetEffect& effect,
                                              const std::string& characterId) const;
  // The set whose effect gives that skill, and how many of its gadgets that takes. None: it comes from no set.
  virtual std::pair<std::shared_ptr<GIGadgetSet>, int32_t> GetGadgetSetBySkill(const std::string& skillId) const;
  bool IsBaseSet(const std::string& /*setId*/) const { Engine::NotBuilt("GadgetService::IsBaseSet"); }
  std::string GetBaseSetId(const std::string& /*setId*/) const {  // its own: it has none
    Engine::NotBuilt("GadgetService::GetBaseSetId");
  }
  bool PlayerHasGadgetsWithBaseSet() const { Engine::NotBuilt("GadgetService::PlayerHasGadgetsWithBaseSet"); }
  const Client::TGadgetSetEffect* GetRestrictedSetEffect(const GIGadgetSet& /*set*/) const {  // only some may use it
    Engine::NotBuilt("GadgetService::GetRestrictedSetEffect");
  }
  std::string GetRestrictedSkillLocKey(const GIGadgetSet& /*set*/) const {  // "": none
    Engine::NotBuilt("GadgetService::GetRestrictedSkillLocKey");
  }
  // Who wears what in the battle that begins, by character.
  using BattleGadgets = std::map<std::string, std::vector<Battle::BattleGadget>>;
  virtual void CacheCurrentBattleCharactersGadgets(BattleGadgets attackers, BattleGadgets defenders);
  std::vector<Battle::BattleGadget> GetBattleGadgetsByCharacter(const std::string& /*characterId*/,
                                                                Battle::EVadovTeam /*team*/) const {
    Engine::NotBuilt("GadgetService::GetBattleGadgetsByCharacter");
  }

  // What a character gains by all that he wears, out of a file that tells of a battle. What is no number is skipped.
  static Battle::StatBoosts ParseGadgetsTotalBoostsFrom(const Engine::Any& characterJson);

  // ---- What is told of them
  using Bonuses = std::vector<GadgetSetDescriptionContext>;
  std::vector<SubStatContext> GetRandomSubStatDescriptions(const GIGadgetRarity& /*rarity*/) const {  // not yet rolled
    Engine::NotBuilt("GadgetService::GetRandomSubStatDescriptions");
  }
  std::vector<SubStatContext> GetSubStatsContexts(const PlayerItemGadget& /*gadget*/) const {
    Engine::NotBuilt("GadgetService::GetSubStatsContexts");
  }
  std::vector<LevelUpSubStatContext> GetLevelUpSubStatsContexts(const PlayerItemGadget& /*gadget*/,
                                                                const Battle::StatBoosts& /*previousSubStats*/) const {
    Engine::NotBuilt("GadgetService::GetLevelUpSubStatsContexts");
  }
  Bonuses GetRawGadgetSetBonusDescriptions(const GIGadgetSet& /*set*/, bool /*isRewardPreview*/) const {
    Engine::NotBuilt("GadgetService::GetRawGadgetSetBonusDescriptions");
  }
  int32_t CurrentGadgetsCountBySet(const std::string& /*characterId*/, const GIGadgetSet& /*set*/) const {
    Engine::NotBuilt("GadgetService::CurrentGadgetsCountBySet");
  }
  Bonuses GetSingleGadgetSetDescriptionsContexts(const GIGadgetSet& /*set*/, int32_t /*count*/, int32_t /*baseCount*/,
                                                 const std::string& /*characterId*/, bool /*includeBaseSet*/,
                                                 bool /*onlyShowSkills*/) const {
    Engine::NotBuilt("GadgetService::GetSingleGadgetSetDescriptionsContexts");
  }
  std::vector<std::string> GetGadgetsTotalBoostsDescriptions(const std::string& /*characterId*/) const {
    Engine::NotBuilt("GadgetService::GetGadgetsTotalBoostsDescriptions");
  }
  std::vector<GadgetSetDescriptionItemContext> GetGadgetSetDescriptionItemContexts(
      const std::string& /*characterId*/) const {
    Engine::NotBuilt("GadgetService::GetGadgetSetDescriptionItemContexts");
  }
  std::string GetGadgetNextStatDescription(Battle::EStatBoostType /*boostType*/, int64_t /*currentValue*/,
                                           int32_t /*minNextValue*/, int32_t /*maxNextValue*/) const {
    Engine::NotBuilt("GadgetService::GetGadgetNextStatDescription");
  }
  void SortGadgets(std::vector<std::shared_ptr<GadgetItemContext>>& /*gadgets*/, EGadgetSortType /*sortType*/,
                   bool /*ascend*/) const {
    Engine::NotBuilt("GadgetService::SortGadgets");
  }

  // ---- Who may not change his gadgets now, since he fights or defends
  void UnblockToons(const Ids& /*characterIds*/, Client::TEBlockedReason /*reason*/,
                    const std::string& /*context*/ = "") {
    Engine::NotBuilt("GadgetService::UnblockToons");
  }
  void UnblockAllToons(Client::TEBlockedReason /*reason*/, const std::string& /*context*/ = "") {
    Engine::NotBuilt("GadgetService::UnblockAllToons");
  }
  const std::vector<Client::TBlockedState>* TryGetCharacterBlockedStateList(
      const std::string& /*characterId*/) const {  // null: none
    Engine::NotBuilt("GadgetService::TryGetCharacterBlockedStateList");
  }
  bool IsBlockedToon(const std::string& /*characterId*/) const { Engine::NotBuilt("GadgetService::IsBlockedToon"); }
  std::vector<std::string> GetBlockedReasons(const std::string& /*characterId*/) const {  // in the player's language
    Engine::NotBuilt("GadgetService::GetBlockedReasons");
  }
};

}  // namespace Quib
