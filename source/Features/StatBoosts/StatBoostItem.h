#pragma once

#include <utility>

#include "source/Features/StatBoosts/StatBoostConfig.h"

namespace Quib {

// A level of a boost, as lists show it.
struct StatBoostItemDetailsListItemContext {
  int32_t Level = 0;
  bool IsUnlocked = false;  // the player has it
  // GlobalPercentValue is 0 if the level before has the same value.
  Battle::CustomFloat RegionalPercentValue, GlobalPercentValue;
  std::string RegionalPercentFormat = "P1", GlobalPercentFormat = "P1";
  bool operator==(const StatBoostItemDetailsListItemContext&) const = default;
};

// The boost of one stat for one group of characters, which the player buys level by level. Without a stat it stands for
// the whole group, without a group for that stat in all groups, and without both for the tab. It holds only their ids,
// and looks up all else in StatBoostFacade.
struct StatBoostItem {
  using Levels = std::vector<StatBoostItemLevelConfig>;
  using Cost = std::vector<RecipeIngredient>;

  EStatBoostTabType Tab = EStatBoostTabType::StatBoostV1Arena;
  std::string GroupId, CategoryId;
  bool operator==(const StatBoostItem&) const = default;

  std::shared_ptr<StatBoostGroupConfig> Group() const;        // null: none, or unknown
  std::shared_ptr<StatBoostCategoryConfig> Category() const;  // null: none, or unknown
  std::vector<StatBoostItem> Row() const;                     // the boosts of the same group for each stat of the tab
  Battle::EStatBoostType Stat() const;
  std::vector<std::string> GetIconsTags() const;  // the icons of the group
  std::string GetCategoryIconTag() const;

  // ---- Levels

  const Levels& BoostCurveLevels() const;  // from the first; empty: there is nothing to buy
  bool IsEmpty() const { return BoostCurveLevels().empty(); }
  int32_t CurrentLevel() const;  // the level that the player has; 0: none yet
  bool IsMaxed() const { return CurrentLevel() >= int32_t(BoostCurveLevels().size()); }
  bool IsNotMaxed() const { return !IsMaxed(); }
  // The index of the level to buy next; if there is none, of the last one; 0 if there are no levels.
  int32_t NextLevelIndex() const;
  std::string GetLevelIconPath(int32_t level) const;  // "": the level has no icon
  std::vector<StatBoostItemDetailsListItemContext> GetLevelList() const;

  Battle::CustomFloat GetGlobalBoost() const;  // what all characters have of this stat
  // What the group's characters gain at a level, and what all characters would then have from all groups together.
  std::pair<Battle::CustomFloat, Battle::CustomFloat> GetBoostsSum(int32_t levelIndex) const;

  // ---- Several levels at once

  // The sum for all levels from the next one up to levelIndex; if there is no next one, for levelIndex alone.
  Cost GetAccumulatedIngredient(int32_t levelIndex) const;
  // The highest index that the player can pay for; if there is none, that of the current level, or 0.
  int32_t GetMaxBatchUpgradeLevel() const;
  bool CanPayNext() const;
};

}  // namespace Quib
