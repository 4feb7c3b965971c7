#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Any.h"
#include "source/Battle/BattleInstanceData.h"
#include "source/Game/Catalogue/Models/GIPaymentItemCurve.h"
#include "source/Game/Catalogue/Models/RecipeIngredient.h"

namespace Quib {

enum class EPlayerItemType : int32_t;
enum class PlayerFeatureType : int32_t;

ENUM(EStatBoostTabType, InvalidType = -1, StatBoostV1Arena = 0, StatBoostV2AllianceWars = 1);

// A level of one category in one group of characters.
struct StatBoostItemLevelConfig {
  int32_t Level = 0;
  Battle::StatBoosts RegionalBoost;              // for the group
  std::vector<Battle::StatBoosts> GlobalBoosts;  // for everybody
  std::vector<RecipeIngredient> Cost;
  std::string BoostSprite;

  bool GlobalBoostsEnabled() const { return !GlobalBoosts.empty(); }
};

// Characters that are strengthened together.
struct StatBoostGroupConfig {
  std::string Identifier;
  int32_t Weight = 0;
  std::string TitleLocKey, UnlockedDescriptionLocKey, LockedDescriptionLocKey;
  Engine::OrderedMap<std::string, std::vector<StatBoostItemLevelConfig>>
      BoostsMap;  // by category; from the first level
  std::vector<std::string> AffectedCharacters, SpriteTags;
  bool IsUnlocked = false;  // the player has one of them
};

struct StatBoostTabConfig {
  std::string Id, Name, EnablingFeatureId, IconUrl, Title;
  int32_t Weight = 0;
  EStatBoostTabType StatBoostTabType = EStatBoostTabType::InvalidType;
  GIPaymentItemCurve RefundCostCurve;  // by refunds already done

  const GIQuantifiedGameItemReference* GetRefundCost(int32_t /*refundsDone*/) const {  // null: none
    Engine::NotBuilt("StatBoostTabConfig::GetRefundCost");
  }
  static EStatBoostTabType ConvertToStatBoostTabType(EPlayerItemType /*unlocker*/) {
    Engine::NotBuilt("StatBoostTabConfig::ConvertToStatBoostTabType");
  }
  static PlayerFeatureType ConvertToStatBoostTabType(EStatBoostTabType /*tabType*/) {
    Engine::NotBuilt("StatBoostTabConfig::ConvertToStatBoostTabType");
  }
};

// A stat that is boosted, in a tab.
struct StatBoostCategoryConfig {
  std::string Identifier, StatBoostTabId, Icon;
  int32_t Weight = 0;
  std::vector<std::string> SpriteTags;
  std::string Title, ShortTitle, Description;  // keys
  int32_t StatBoostTypeIndex = 0;              // its place in the tab
};

// What groups of characters can be strengthened for.
class StatBoostConfig : public Engine::Object {
 public:
  using Group = std::shared_ptr<StatBoostGroupConfig>;
  using Categories = std::vector<std::shared_ptr<StatBoostCategoryConfig>>;

  std::vector<Group> Groups;
  void UpdateGroupsLockState(const std::vector<std::string>& /*groupIds*/) {  // these are unlocked
    Engine::NotBuilt("StatBoostConfig::UpdateGroupsLockState");
  }
  Group GetGroup(const std::string& /*groupId*/) const {  // null: unknown
    Engine::NotBuilt("StatBoostConfig::GetGroup");
  }
  std::shared_ptr<StatBoostTabConfig> GetStatBoostTab(EStatBoostTabType /*tabType*/) const {
    Engine::NotBuilt("StatBoostConfig::GetStatBoostTab");
  }
  std::shared_ptr<StatBoostTabConfig> GetStatBoostTabById(const std::string& /*tabId*/) const {
    Engine::NotBuilt("StatBoostConfig::GetStatBoostTabById");
  }
  Categories GetCategories(const std::string& /*tabId*/) const {  // by weight
    Engine::NotBuilt("StatBoostConfig::GetCategories");
  }
  Categories GetCategories(EStatBoostTabType /*tabType*/) const { Engine::NotBuilt("StatBoostConfig::GetCategories"); }
  EStatBoostTabType GetCategoryTab(const std::string& /*categoryId*/) const {
    Engine::NotBuilt("StatBoostConfig::GetCategoryTab");
  }

 protected:
  StatBoostConfig() = default;
};

}  // namespace Quib
