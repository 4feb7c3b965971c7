#pragma once

#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

// A row of the table: a group of characters, and what each of its stats is boosted by.
class StatBoostGroupViewModel : public StatBoostPart {
 public:
  PropertyBinding<bool> IsBoostGroupUnlocked;
  PropertyBinding<std::vector<std::string>> GroupBoostSprites;  // tags
  PropertyBinding<std::vector<StatBoostItem>> BoostItems;
  PropertyBinding<int32_t> CategoriesCount;

  void OnBoostCategoryClicked();

 protected:
  void Draw() override;

 private:
  float _tagScreenWidth = 42;
  DESCRIBED(StatBoostGroupViewModel)
};

}  // namespace Quib
