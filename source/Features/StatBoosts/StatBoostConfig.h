#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "source/Battle/BattleInstanceData.h"
#include "source/Game/Catalogue/Models/GIPaymentItemCurve.h"
#include "source/Game/Catalogue/Models/RecipeIngredient.h"

namespace Quib {

namespace Client {
struct TStatBoostCategory;
struct TStatBoostConfig;
struct TStatBoostGroup;
struct TStatBoostLevel;
struct TStatBoostTab;
}  // namespace Client
class InventoryService;
enum class EPlayerItemType : int32_t;
enum class PlayerFeatureType : int32_t;

ENUM(EStatBoostTabType, InvalidType = -1, StatBoostV1Arena = 0, StatBoostV2AllianceWars = 1);

// A level of one category in one group of characters.
struct StatBoostItemLevelConfig {
  int32_t Level = 0;
  Battle::StatBoosts RegionalBoost;              // for the characters of the group
  std::vector<Battle::StatBoosts> GlobalBoosts;  // for all characters
  std::vector<RecipeIngredient> Cost;
  std::string BoostSprite;

  explicit StatBoostItemLevelConfig(const Client::TStatBoostLevel& record);
  bool GlobalBoostsEnabled() const { return !GlobalBoosts.empty(); }
  Battle::StatBoosts GetGlobalBoostsApplied() const;  // the sum of GlobalBoosts
  Battle::CustomFloat GetGlobalBoostsPercentageByCategory(Battle::EStatBoostType stat) const;
};

// Characters that are strengthened together.
struct StatBoostGroupConfig {
  std::string Identifier;
  int32_t Weight = 0;
  std::string TitleLocKey, UnlockedDescriptionLocKey, LockedDescriptionLocKey;
  Engine::OrderedMap<std::string, std::vector<StatBoostItemLevelConfig>>
      BoostsMap;  // by category; each list begins with the first level
  std::vector<std::string> AffectedCharacters, SpriteTags;
  bool IsUnlocked = false;  // the player has a character of the group

  StatBoostGroupConfig(std::string identifier, const Client::TStatBoostGroup& record);
  // The boosts of a level, and its cost. Null: there is no such level.
  const StatBoostItemLevelConfig* GetLevel(const std::string& categoryId, int32_t level) const;
};

struct StatBoostTabConfig {
  std::string Id, Name, EnablingFeatureId, IconUrl, Title;
  int32_t Weight = 0;
  EStatBoostTabType StatBoostTabType = EStatBoostTabType::InvalidType;
  GIPaymentItemCurve RefundCostCurve;  // by refunds already done

  StatBoostTabConfig(const Client::TStatBoostTab& record, EStatBoostTabType tabType);
  const GIQuantifiedGameItemReference* GetRefundCost(int32_t refundsDone) const;  // null if there is none
  static EStatBoostTabType ConvertToStatBoostTabType(EPlayerItemType unlocker);
  static PlayerFeatureType ConvertToStatBoostTabType(EStatBoostTabType tabType);
};

// A stat that can be boosted, as a column of a tab.
struct StatBoostCategoryConfig {
  std::string Identifier, StatBoostTabId, Icon;
  int32_t Weight = 0;
  std::vector<std::string> SpriteTags;
  std::string Title, ShortTitle, Description;  // keys
  int32_t StatBoostTypeIndex = 0;              // its position within the tab

  StatBoostCategoryConfig(std::string identifier, const Client::TStatBoostCategory& record);
};

// Which groups of characters can be boosted, in which stats.
class StatBoostConfig : public Engine::Object {
 public:
  using Group = std::shared_ptr<StatBoostGroupConfig>;
  using Categories = std::vector<std::shared_ptr<StatBoostCategoryConfig>>;

  // Leaves out tabs whose feature the player doesn't have.
  StatBoostConfig(const Client::TStatBoostConfig& record, const InventoryService& inventory);

  std::vector<Group> Groups;  // unlocked ones first, once it is known which these are
  void UpdateGroupsLockState(const std::vector<std::string>& groupIds);  // groupIds: the groups that are unlocked
  bool HasGlobalBoosts() const;
  Group GetGroup(const std::string& groupId) const;  // null if unknown
  std::shared_ptr<StatBoostTabConfig> GetStatBoostTab(EStatBoostTabType tabType) const;
  std::shared_ptr<StatBoostTabConfig> GetStatBoostTabById(const std::string& tabId) const;
  Categories GetCategories(const std::string& tabId) const;  // by weight
  Categories GetCategories(EStatBoostTabType tabType) const;
  EStatBoostTabType GetCategoryTab(const std::string& categoryId) const;

 private:
  std::map<EStatBoostTabType, std::shared_ptr<StatBoostTabConfig>> _tabs;
  std::map<std::string, Categories> _categoriesByTab;
  std::map<std::string, EStatBoostTabType> _tabsByCategory;
};

}  // namespace Quib
