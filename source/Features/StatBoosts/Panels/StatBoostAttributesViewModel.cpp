/*
 * Fills the list of a tab's stats and the entries in it. The panel hands out one item for each
 * stat of the row, and each entry view model draws its own item, either with a description or with
 * the global boost.
 */
#include "source/Features/StatBoosts/Panels/StatBoostAttributesViewModel.h"

#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(StatBoostAttributesViewModel, BaseStatBoostDetailViewModel, VisibleCategories, AttributesTitleLocKey,
         StatBoostTabType);
DESCRIBE(StatBoostAttributeViewModel, StatBoostPart, Icon, Description);
DESCRIBE(GlobalBoostsAttributeViewModel, StatBoostPart, Icon, Title, BoostValue);

static constexpr const char *STAT_BOOST_TITLE_LOC_KEY = "stat_boost_attributes_title",
                            *STAT_BOOST_V2_TITLE_LOC_KEY = "stat_boost_v2_attributes_title";

void StatBoostAttributesViewModel::Draw() {
  TabType = _item.Tab;
  StatBoostTabType = _item.Tab;
  // Each tab other than StatBoostV1Arena gets the second title.
  AttributesTitleLocKey =
      _item.Tab == EStatBoostTabType::StatBoostV1Arena ? STAT_BOOST_TITLE_LOC_KEY : STAT_BOOST_V2_TITLE_LOC_KEY;
  Update(VisibleCategories, _item.Row());
}

void StatBoostAttributeViewModel::Draw() {
  const auto category = _item.Category();
  // Empty texts replace what an earlier item left behind when there is no category.
  Icon = category ? category->Icon : "";
  Description = category ? category->Description : "";
}

void GlobalBoostsAttributeViewModel::Draw() {
  const auto category = _item.Category();
  Icon = category ? category->Icon : "";
  Title = category ? category->Title : "";
  // A percentage of 12 is shown as "+12%".
  BoostValue = StringUtils::TryFormat("+{0}%", StatBoostUtils::ToPercent(_item.GetGlobalBoost()));
}

}  // namespace Quib
