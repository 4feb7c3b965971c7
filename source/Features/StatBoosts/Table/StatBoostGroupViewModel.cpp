#include "source/Features/StatBoosts/Table/StatBoostGroupViewModel.h"

#include "source/Features/StatBoosts/Table/StatBoostViewModel.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(StatBoostGroupViewModel, StatBoostPart, IsBoostGroupUnlocked, GroupBoostSprites, BoostItems, CategoriesCount,
         OnBoostCategoryClicked, _tagScreenWidth);

void StatBoostGroupViewModel::Draw() {
  const auto group = _item.Group();
  TabType = _item.Tab;
  IsBoostGroupUnlocked = group && group->IsUnlocked;
  Update(GroupBoostSprites, IsBoostGroupUnlocked
                                ? _item.GetIconsTags()
                                : std::vector<std::string>{StatBoostConstants::LOCKED_REGION_GROUP_TAG});
  auto items = _item.Row();
  CategoriesCount = int32_t(items.size());
  Update(BoostItems, std::move(items));
}

void StatBoostGroupViewModel::OnBoostCategoryClicked() {
  if (!UIManagerUtils::IsStatBoostState()) return;
  const float width = _tagScreenWidth * float(int32_t(GroupBoostSprites.Value().size()) - 1);
  if (const auto table = Owner().FindAbove<StatBoostViewModel>()) table->SelectGroup(Owner(), width);
  StatBoostUtils::Toggle(UIStateConstants::STAT_BOOST_TOONS_MENU, _item);
}

}  // namespace Quib
