#include "source/Features/StatBoosts/Table/StatBoostHeaderCells.h"

#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(StatBoostCategoryViewModel, StatBoostPart, CategoryTitle);
DESCRIBE(GlobalBoostsCategoryViewModel, StatBoostPart, BoostValue);

void StatBoostCategoryViewModel::Draw() {
  const auto category = _item.Category();
  CategoryTitle = category ? category->ShortTitle : "";
}

void GlobalBoostsCategoryViewModel::Draw() {
  BoostValue = StringUtils::TryFormat("{0}%", StatBoostUtils::ToPercent(_item.GetGlobalBoost()));
}

}  // namespace Quib
