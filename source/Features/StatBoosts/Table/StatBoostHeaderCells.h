#pragma once

#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

// The header of a column of the table: the name of the stat.
class StatBoostCategoryViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::string> CategoryTitle;  // a key

 protected:
  void Draw() override;
  DESCRIBED(StatBoostCategoryViewModel)
};

// The second header of a column: what all characters gain in this stat, whatever their group.
class GlobalBoostsCategoryViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::string> BoostValue;

 protected:
  void Draw() override;
  DESCRIBED(GlobalBoostsCategoryViewModel)
};

}  // namespace Quib
