#include "source/Features/StatBoosts/StatBoostItem.h"

#include <algorithm>

#include "source/Battle/BattleUtils.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/StatBoostUtils.h"
#include "source/Game/Inventory/RecipeChecker.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Battle::CustomFloat;

// ---- Its group and stat

static std::shared_ptr<StatBoostConfig> Config() { return The<StatBoostFacade>()->GetConfig(); }

std::shared_ptr<StatBoostGroupConfig> StatBoostItem::Group() const {
  const auto config = Config();
  return config ? config->GetGroup(GroupId) : nullptr;
}
std::shared_ptr<StatBoostCategoryConfig> StatBoostItem::Category() const {
  const auto config = Config();
  if (!config) return nullptr;
  const auto categories = config->GetCategories(Tab);
  const auto category = std::ranges::find(categories, CategoryId, &StatBoostCategoryConfig::Identifier);
  return category == categories.end() ? nullptr : *category;
}

std::vector<StatBoostItem> StatBoostItem::Row() const {
  std::vector<StatBoostItem> row;
  const auto config = Config();
  if (!config) return row;
  for (const auto& category : config->GetCategories(Tab)) row.push_back({Tab, GroupId, category->Identifier});
  return row;
}

Battle::EStatBoostType StatBoostItem::Stat() const {
  const auto category = Category();
  return StatBoostUtils::GetStatBoostTypeByTab(category ? category->StatBoostTypeIndex : -1, Tab);
}
std::vector<std::string> StatBoostItem::GetIconsTags() const {
  const auto group = Group();
  return group ? group->SpriteTags : std::vector<std::string>();
}
std::string StatBoostItem::GetCategoryIconTag() const {
  const auto category = Category();
  return category && !category->SpriteTags.empty() ? category->SpriteTags[0] : "";
}

// ---- Levels

const StatBoostItem::Levels& StatBoostItem::BoostCurveLevels() const {
  static const Levels none;
  const auto group = Group();
  if (!group || !Category()) return none;  // a newer configuration may lack the stat
  const auto levels = group->BoostsMap.find(CategoryId);
  return levels == group->BoostsMap.end() ? none : levels->second;
}

int32_t StatBoostItem::CurrentLevel() const {
  const auto playerInfo = The<StatBoostFacade>()->GetPlayerInfo();
  return playerInfo ? playerInfo->GetLevel(GroupId, CategoryId) : 0;
}
int32_t StatBoostItem::NextLevelIndex() const {
  return std::clamp(CurrentLevel(), 0, std::max(int32_t(BoostCurveLevels().size()) - 1, 0));
}
std::string StatBoostItem::GetLevelIconPath(int32_t level) const {
  const auto& levels = BoostCurveLevels();
  return level < 1 || size_t(level) > levels.size() ? "" : levels[size_t(level) - 1].BoostSprite;
}

static CustomFloat GlobalValueOf(const StatBoostItemLevelConfig& level) {
  return level.GlobalBoosts.empty() ? CustomFloat() : StatBoostUtils::GetFirstElementValue(level.GlobalBoosts[0]);
}

std::vector<StatBoostItemDetailsListItemContext> StatBoostItem::GetLevelList() const {
  std::vector<StatBoostItemDetailsListItemContext> list;
  const int32_t current = CurrentLevel();
  CustomFloat before;
  for (const auto& level : BoostCurveLevels()) {
    const CustomFloat global = GlobalValueOf(level);
    list.push_back({.Level = level.Level,
                    .IsUnlocked = level.Level <= current,
                    .RegionalPercentValue = StatBoostUtils::GetFirstElementValue(level.RegionalBoost),
                    .GlobalPercentValue = global == before ? CustomFloat() : global});
    before = global;
  }
  return list;
}

CustomFloat StatBoostItem::GetGlobalBoost() const {
  const auto playerInfo = The<StatBoostFacade>()->GetPlayerInfo();
  return playerInfo ? playerInfo->GetTotalGlobalBoostByCategory(Stat()) : CustomFloat();
}

std::pair<CustomFloat, CustomFloat> StatBoostItem::GetBoostsSum(int32_t levelIndex) const {
  const auto& levels = BoostCurveLevels();
  const auto playerInfo = The<StatBoostFacade>()->GetPlayerInfo();
  if (levels.empty() || !playerInfo) return {};
  const auto& level = levels[size_t(std::clamp(levelIndex, 0, int32_t(levels.size()) - 1))];
  const Battle::EStatBoostType stat = Stat();
  const CustomFloat ofLevel = level.GetGlobalBoostsPercentageByCategory(stat);
  const CustomFloat ofAll = GetGlobalBoost();
  const CustomFloat ofGroup =
      Battle::BattleUtils::GetBoostAmountByType(stat, playerInfo->GetAppliedGlobalBoostsByGroup(GroupId));
  return {StatBoostUtils::GetFirstElementValue(level.RegionalBoost),
          ofLevel > ofGroup ? ofAll - ofGroup + ofLevel : ofAll};
}

// ---- Several levels at once

StatBoostItem::Cost StatBoostItem::GetAccumulatedIngredient(int32_t levelIndex) const {
  Cost cost;
  const auto& levels = BoostCurveLevels();
  for (int32_t i = std::min(CurrentLevel(), levelIndex); i <= levelIndex && size_t(i) < levels.size(); ++i) {
    for (const RecipeIngredient& part : levels[size_t(i)].Cost) {
      const auto same = std::ranges::find(cost, part.ItemId, &RecipeIngredient::ItemId);
      if (same == cost.end()) {
        cost.push_back(part);
      } else {
        same->Amount += part.Amount;
      }
    }
  }
  return cost;
}

int32_t StatBoostItem::GetMaxBatchUpgradeLevel() const {
  const auto last = int32_t(BoostCurveLevels().size()) - 1;
  int32_t index = CurrentLevel();
  while (index <= last && RecipeChecker::CanPurchase(GetAccumulatedIngredient(index))) ++index;
  return std::max(std::min(index - 1, last), 0);
}

bool StatBoostItem::CanPayNext() const {
  return IsNotMaxed() && RecipeChecker::CanPurchase(GetAccumulatedIngredient(NextLevelIndex()));
}

}  // namespace Quib
