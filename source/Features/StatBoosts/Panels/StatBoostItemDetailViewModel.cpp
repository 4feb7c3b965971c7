/*
 * Shows one boost with its levels and leads to the popup for buying it. Draw derives the layout,
 * button text and icons from the current level and hands the level list to a binding, whose
 * entries are drawn by the list item view model. That one needs a level context and clears itself
 * when it gets other data.
 */
#include "source/Features/StatBoosts/Panels/StatBoostItemDetailViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StatBoostItemDetailViewModel, BaseStatBoostDetailViewModel, GroupTitleLocKey, CategoryTitleLocKey,
         ButtonTextLocKey, CanBuyOrUpgrade, ShowBadgeNotification, GlobalBoostsEnabled, GroupBoostSprites,
         CurrentBoostLevelIcon, SlotIcon, Layout, BoostLevels, BuyOrUpgrade);
DESCRIBE(StatBoostItemDetailListItemViewModel, ViewModel, IsUnlocked, LevelText, RegionalBoostValue, GlobalBoostValue,
         TotalBoostValue, TextColor, RegionalBoostTextColor, GlobalBoostTextColor, _lockedTextColor, _unlockedTextColor,
         _regionalBoostColor, _globalBoostColor);

static constexpr const char *STAT_BOOST_BTN_BUY_LOC_KEY = "stat_boost_btn_buy",
                            *STAT_BOOST_BTN_UPGRADE_LOC_KEY = "stat_boost_btn_upgrade",
                            *BOOST_LEVEL_TITLE_FORMAT_LOC_KEY = "stat_boost_boost_level_title";

void StatBoostItemDetailViewModel::Draw() {
  // Has to come first, because the group and category are dereferenced below without a check.
  if (_item.IsEmpty()) return ClearBindings();
  const int32_t level = _item.CurrentLevel();
  TabType = _item.Tab;
  GlobalBoostsEnabled = The<StatBoostFacade>()->GlobalBoostsEnabled();
  // The maximum is tested before the level. Of the rest, level 0 means that nothing is bought yet,
  // and a level such as 2 offers the upgrade.
  Layout = _item.IsMaxed() ? EBoostItemUiLayout::MaxedOut
           : level == 0    ? EBoostItemUiLayout::Buy
                           : EBoostItemUiLayout::Upgrade;
  GroupTitleLocKey = _item.Group()->TitleLocKey;
  CategoryTitleLocKey = _item.Category()->Title;
  CanBuyOrUpgrade = _item.IsNotMaxed();
  ButtonTextLocKey = level == 0 ? STAT_BOOST_BTN_BUY_LOC_KEY : STAT_BOOST_BTN_UPGRADE_LOC_KEY;
  ShowBadgeNotification = _item.CanPayNext();
  CurrentBoostLevelIcon = _item.GetLevelIconPath(level);
  SlotIcon = _item.GetCategoryIconTag();
  Update(GroupBoostSprites, _item.GetIconsTags());
  Update(BoostLevels, _item.GetLevelList());
}

void StatBoostItemDetailViewModel::BuyOrUpgrade() {
  // Nothing is paid here; the popup receives the item and takes over.
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::STAT_BOOST_POPUP, _item);
}

void StatBoostItemDetailListItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* level = data.As<StatBoostItemDetailsListItemContext>();
  if (!level) return ClearBindings();
  // An unlocked level uses the same colour for all its texts. A locked one uses the colour passed
  // in, which differs for the level, regional and global text.
  const auto colorOf = [&](const Engine::Color& locked) { return level->IsUnlocked ? _unlockedTextColor : locked; };
  const auto regional = level->RegionalPercentValue, global = level->GlobalPercentValue;
  IsUnlocked = level->IsUnlocked;
  TextColor = colorOf(_lockedTextColor);
  RegionalBoostTextColor = colorOf(_regionalBoostColor);
  GlobalBoostTextColor = colorOf(_globalBoostColor);
  LevelText = Localized(BOOST_LEVEL_TITLE_FORMAT_LOC_KEY, level->Level);
  RegionalBoostValue = regional.ToString(level->RegionalPercentFormat);
  // Stands in for a level without a global boost: a dash if global boosts are in use, otherwise
  // nothing.
  const char* none = The<StatBoostFacade>()->GlobalBoostsEnabled() ? "-" : "";
  GlobalBoostValue = global > Battle::CustomFloat() ? global.ToString(level->GlobalPercentFormat) : none;
  // The sum takes the regional format, so 5 regional and 2 global are shown as 7 in that format.
  TotalBoostValue = (regional + global).ToString(level->RegionalPercentFormat);
}

}  // namespace Quib
