#pragma once

#include <utility>

#include "source/Features/StatBoosts/StatBoostConfig.h"

namespace Quib {

// A level of a boost, as lists show it.
struct StatBoostItemDetailsListItemContext {
  int32_t Level = 0;
  bool IsUnlocked = false;                                       // the player has it
  Battle::CustomFloat RegionalPercentValue, GlobalPercentValue;  // the second is 0 if the level before has as much
  std::string RegionalPercentFormat = "P1", GlobalPercentFormat = "P1";
  bool operator==(const StatBoostItemDetailsListItemContext&) const = default;
};

// The boost of one stat for one group of characters, which the player buys level by level. Without a stat it stands for
// the whole group, without a group for all of that stat, and without both for the tab. It only holds their names: all
// else it reads where the server's word is kept.
struct StatBoostItem {
  using Levels = std::vector<StatBoostItemLevelConfig>;
  using Cost = std::vector<RecipeIngredient>;

  EStatBoostTabType Tab = EStatBoostTabType::StatBoostV1Arena;
  std::string GroupId, CategoryId;
  bool operator==(const StatBoostItem&) const = default;

  std::shared_ptr<StatBoostGroupConfig> Group() const;        // null: none, or unknown
  std::shared_ptr<StatBoostCategoryConfig> Category() const;  // null: none, or unknown
  std::vector<StatBoostItem> Row() const;                     // the same for each stat of the tab
  Battle::EStatBoostType Stat() const;
  std::vector<std::string> GetIconsTags() const;  // of the group
  std::string GetCategoryIconTag() const;

  // ---- Levels

  const Levels& BoostCurveLevels() const;  // from the first; empty: there is nothing to buy
  bool IsEmpty() const { return BoostCurveLevels().empty(); }
  int32_t CurrentLevel() const;  // that the player has; 0: none yet
  bool IsMaxed() const { return CurrentLevel() >= int32_t(BoostCurveLevels().size()); }
  bool IsNotMaxed() const { return !IsMaxed(); }
  int32_t NextLevelIndex() const;  // of the level to buy next, or else of the last one. Of an empty boost: 0
  std::string GetLevelIconPath(int32_t level) const;  // "": it has none
  std::vector<StatBoostItemDetailsListItemContext> GetLevelList() const;

  Battle::CustomFloat GetGlobalBoost() const;  // of the stat, that all characters have
  // What the group's characters gain at a level, and what all characters then have of all groups together.
  std::pair<Battle::CustomFloat, Battle::CustomFloat> GetBoostsSum(int32_t levelIndex) const;

  // ---- Several levels at once

  Cost GetAccumulatedIngredient(int32_t levelIndex) const;  // of all levels from the next one on; no next one: its own
  int32_t GetMaxBatchUpgradeLevel() const;  // the last index that the player can pay; none: that of his level, or 0
  bool CanPayNext() const;
};

}  // namespace Quib
