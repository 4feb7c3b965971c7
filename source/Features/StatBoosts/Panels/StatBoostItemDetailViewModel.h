#pragma once

#include "source/Features/StatBoosts/Panels/BaseStatBoostDetailViewModel.h"

namespace Quib {

ENUM(EBoostItemUiLayout, Buy = 0, Upgrade = 1, MaxedOut = 2);

// What each level of a boost brings, and the button to buy the next one.
class StatBoostItemDetailViewModel : public BaseStatBoostDetailViewModel {
 public:
  PropertyBinding<std::string> GroupTitleLocKey, CategoryTitleLocKey, ButtonTextLocKey;
  PropertyBinding<bool> CanBuyOrUpgrade, ShowBadgeNotification, GlobalBoostsEnabled;
  PropertyBinding<std::vector<std::string>> GroupBoostSprites;   // tags
  PropertyBinding<std::string> CurrentBoostLevelIcon, SlotIcon;  // tags
  PropertyBinding<EBoostItemUiLayout> Layout;
  PropertyBinding<std::vector<StatBoostItemDetailsListItemContext>> BoostLevels;

  void BuyOrUpgrade();

 protected:
  void Draw() override;
  DESCRIBED(StatBoostItemDetailViewModel)
};

// A level in a list: what it brings to the group, and what to all characters.
class StatBoostItemDetailListItemViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsUnlocked;
  PropertyBinding<std::string> LevelText, RegionalBoostValue, GlobalBoostValue, TotalBoostValue;
  PropertyBinding<Engine::Color> TextColor, RegionalBoostTextColor, GlobalBoostTextColor;

  void SetData(const Engine::Any& data) override;  // a StatBoostItemDetailsListItemContext

 private:
  Engine::Color _lockedTextColor, _unlockedTextColor, _regionalBoostColor, _globalBoostColor;
  DESCRIBED(StatBoostItemDetailListItemViewModel)
};

}  // namespace Quib
