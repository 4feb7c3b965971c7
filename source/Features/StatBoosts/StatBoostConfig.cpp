/*
 * Turns the server's record of stat boosts into objects that can be looked up by group, tab,
 * category and level. The constructor reads groups, then tabs, then categories, and tabs must
 * precede categories because each category list looks for its tab among those already kept. Levels
 * are built inside their group, with boosts for the group and for all characters held apart.
 * Groups start locked until UpdateGroupsLockState unlocks and reorders them. Lookups that find
 * nothing answer with null, an empty list or InvalidType.
 */
#include "source/Features/StatBoosts/StatBoostConfig.h"

#include <algorithm>

#include "protocol/stat_boosts.h"
#include "source/Battle/BattleUtils.h"
#include "source/Common/Util/TextIn.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryService.h"

namespace Quib {

using Client::SortedMap;

// ---- Reading the server's records

static Battle::StatBoosts Read(const SortedMap<int32_t, int32_t>& amounts) {
  Battle::StatBoosts boosts;
  for (const auto& [stat, amount] : amounts) {
    // An amount of 0 or less leaves no entry, so a stat that isn't boosted is absent from the
    // result instead of being stored as zero.
    if (amount < 1) continue;
    boosts[Battle::EStatBoostType(stat)] = Battle::CustomFloat(amount, Battle::BattleUtils::BoostExpParser);
  }
  return boosts;
}

StatBoostItemLevelConfig::StatBoostItemLevelConfig(const Client::TStatBoostLevel& record)
    : Level(record.Level), RegionalBoost(Read(record.StatBoosts)) {
  for (const auto& boost : record.SecondaryBoosts) GlobalBoosts.push_back(Read(boost.SecondaryBoosts));
  for (const auto& [itemId, amount] : record.Requirements) Cost.push_back({itemId, amount});
  if (!record.SpriteTags.empty()) BoostSprite = record.SpriteTags[0];
}

Battle::StatBoosts StatBoostItemLevelConfig::GetGlobalBoostsApplied() const {
  Battle::StatBoosts all;
  // The same stat can occur in several entries: 2 in one and 3 in another add up to 5. Without
  // entries the result is empty.
  for (const auto& boosts : GlobalBoosts) {
    for (const auto& [stat, amount] : boosts) all[stat] += amount;
  }
  return all;
}
Battle::CustomFloat StatBoostItemLevelConfig::GetGlobalBoostsPercentageByCategory(Battle::EStatBoostType stat) const {
  return Battle::BattleUtils::GetBoostAmountByType(stat, GetGlobalBoostsApplied());
}

StatBoostGroupConfig::StatBoostGroupConfig(std::string identifier, const Client::TStatBoostGroup& record)
    : Identifier(std::move(identifier)),
      Weight(record.Weight),
      TitleLocKey(TextIn(record.LocalizationKeysMap, "TITLE")),
      UnlockedDescriptionLocKey(TextIn(record.LocalizationKeysMap, "DESCRIPTION")),
      LockedDescriptionLocKey(TextIn(record.LocalizationKeysMap, "SHORT_DESCRIPTION")),
      AffectedCharacters(record.CharacterIds),
      SpriteTags(record.SpriteTags) {
  // The levels stay in the order of the record, and GetLevel finds them by position, not by their
  // Level field.
  for (const auto& [category, levels] : record.CategoryLevels) BoostsMap[category] = {levels.begin(), levels.end()};
}

// Level 1 is at index 0, so with three levels, 1 to 3 are found, while 0 and 4 give null. The
// pointer leads into BoostsMap and must not be used after the group is gone or its list has
// changed.
const StatBoostItemLevelConfig* StatBoostGroupConfig::GetLevel(const std::string& categoryId, int32_t level) const {
  const auto levels = BoostsMap.find(categoryId);
  const bool isThere = levels != BoostsMap.end() && level >= 1 && size_t(level) <= levels->second.size();
  return isThere ? &levels->second[size_t(level - 1)] : nullptr;
}

StatBoostCategoryConfig::StatBoostCategoryConfig(std::string identifier, const Client::TStatBoostCategory& record)
    : Identifier(std::move(identifier)),
      StatBoostTabId(record.StatBoostTab),
      Icon(record.DescriptionIcon),
      Weight(record.Weight),
      SpriteTags(record.SpriteTags),
      Title(TextIn(record.LocalizationKeysMap, "TITLE")),
      ShortTitle(TextIn(record.LocalizationKeysMap, "SHORT_TITLE")),
      Description(TextIn(record.LocalizationKeysMap, "DESCRIPTION")) {}

// ---- Tabs

StatBoostTabConfig::StatBoostTabConfig(const Client::TStatBoostTab& record, EStatBoostTabType tabType)
    : Id(record.Identifier),
      Name(record.Name),
      EnablingFeatureId(record.EnablingFeatureId),
      IconUrl(record.IconUrl),
      Title(TextIn(record.LocalizationKeysMap, "TITLE")),
      Weight(record.Weight),
      StatBoostTabType(tabType),
      RefundCostCurve(record.RefundCostCurve) {}

const GIQuantifiedGameItemReference* StatBoostTabConfig::GetRefundCost(int32_t refundsDone) const {
  const auto& prices = RefundCostCurve.PaymentItems;
  // After the last price it stays the same.
  const int32_t step = std::min(std::max(refundsDone, 0), int32_t(prices.size()) - 1);
  // With prices under 0, 1 and 2, five refunds give step 2, and a negative count gives step 0.
  // With no prices the step is -1, which isn't found, so the result is null. If a price has
  // several items, the first one is returned.
  const auto price = prices.find(step);
  return price == prices.end() || price->second.empty() ? nullptr : &price->second[0];
}

EStatBoostTabType StatBoostTabConfig::ConvertToStatBoostTabType(EPlayerItemType unlocker) {
  if (unlocker == EPlayerItemType::StatBoostV1Unlocker) return EStatBoostTabType::StatBoostV1Arena;
  if (unlocker == EPlayerItemType::StatBoostV2Unlocker) return EStatBoostTabType::StatBoostV2AllianceWars;
  return EStatBoostTabType::InvalidType;
}
// Shares its name with the method above and is told apart by the parameter: this one leads from a
// tab to the feature whose availability can be asked for. Both answer with an invalid value for
// what they don't know.
PlayerFeatureType StatBoostTabConfig::ConvertToStatBoostTabType(EStatBoostTabType tabType) {
  if (tabType == EStatBoostTabType::StatBoostV1Arena) return PlayerFeatureType::StatBoostV1;
  if (tabType == EStatBoostTabType::StatBoostV2AllianceWars) return PlayerFeatureType::StatBoostV2;
  return PlayerFeatureType::Invalid;
}

// ---- The whole configuration

StatBoostConfig::StatBoostConfig(const Client::TStatBoostConfig& record, const InventoryService& inventory) {
  for (const auto& [id, group] : record.Groups) Groups.push_back(std::make_shared<StatBoostGroupConfig>(id, group));
  for (const auto& [id, tab] : record.Tabs) {
    const auto feature = inventory.GetItemByItemId(tab.EnablingFeatureId);
    if (!feature) continue;
    const EStatBoostTabType type = StatBoostTabConfig::ConvertToStatBoostTabType(feature->Type);
    _tabs[type] = std::make_shared<StatBoostTabConfig>(tab, type);
  }
  for (const auto& [id, category] : record.Categories) {
    // The list is created before the texts are checked, so a tab whose categories are all skipped
    // still has an entry, an empty one.
    Categories& ofTab = _categoriesByTab[category.StatBoostTab];
    if (category.LocalizationKeysMap.empty()) continue;  // without texts the player couldn't tell what it is
    ofTab.push_back(std::make_shared<StatBoostCategoryConfig>(id, category));
  }
  // Sorting comes first because StatBoostTypeIndex is the position in the sorted list: weights 30,
  // 10 and 20 get the indexes 2, 0 and 1. Categories of a tab that was left out are numbered too,
  // but they get no entry in _tabsByCategory, so GetCategoryTab answers InvalidType for them.
  for (auto& [tabId, categories] : _categoriesByTab) {
    std::ranges::stable_sort(categories, {}, &StatBoostCategoryConfig::Weight);
    const auto tab = GetStatBoostTabById(tabId);
    for (size_t i = 0; i < categories.size(); ++i) {
      categories[i]->StatBoostTypeIndex = int32_t(i);
      if (tab) _tabsByCategory[categories[i]->Identifier] = tab->StatBoostTabType;
    }
  }
}

// This only ever unlocks: a group missing from groupIds keeps its state, and unknown ids are
// skipped.
void StatBoostConfig::UpdateGroupsLockState(const std::vector<std::string>& groupIds) {
  for (const std::string& id : groupIds) {
    if (const Group group = GetGroup(id)) group->IsUnlocked = true;
  }
  // False sorts before true, so an unlocked group of weight 50, as (false, 50), comes before a
  // locked one of weight 10, as (true, 10).
  std::ranges::stable_sort(Groups, {}, [](const Group& group) { return std::pair(!group->IsUnlocked, group->Weight); });
}

bool StatBoostConfig::HasGlobalBoosts() const {
  return std::ranges::any_of(Groups, [](const Group& group) {
    return std::ranges::any_of(group->BoostsMap, [](const auto& category) {
      return std::ranges::any_of(category.second, &StatBoostItemLevelConfig::GlobalBoostsEnabled);
    });
  });
}

// ---- Looking up

StatBoostConfig::Group StatBoostConfig::GetGroup(const std::string& groupId) const {
  const auto group = std::ranges::find(Groups, groupId, &StatBoostGroupConfig::Identifier);
  return group == Groups.end() ? nullptr : *group;
}
std::shared_ptr<StatBoostTabConfig> StatBoostConfig::GetStatBoostTab(EStatBoostTabType tabType) const {
  const auto tab = _tabs.find(tabType);
  return tab == _tabs.end() ? nullptr : tab->second;
}
std::shared_ptr<StatBoostTabConfig> StatBoostConfig::GetStatBoostTabById(const std::string& tabId) const {
  for (const auto& [type, tab] : _tabs) {
    if (tab->Id == tabId) return tab;
  }
  return nullptr;
}
StatBoostConfig::Categories StatBoostConfig::GetCategories(const std::string& tabId) const {
  const auto categories = _categoriesByTab.find(tabId);
  return categories == _categoriesByTab.end() ? Categories() : categories->second;
}
StatBoostConfig::Categories StatBoostConfig::GetCategories(EStatBoostTabType tabType) const {
  const auto tab = GetStatBoostTab(tabType);
  return GetCategories(tab ? tab->Id : "");
}
EStatBoostTabType StatBoostConfig::GetCategoryTab(const std::string& categoryId) const {
  const auto tab = _tabsByCategory.find(categoryId);
  return tab == _tabsByCategory.end() ? EStatBoostTabType::InvalidType : tab->second;
}

}  // namespace Quib
