#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Routine.h"
#include "source/Features/StatBoosts/Table/StatBoostPart.h"

namespace Quib {

class MaterialDataInfo;

struct StatBoostUpgradeColors {
  Engine::Color ScrollColor, GlowColor;
  RECORD(StatBoostUpgradeColors)
};
struct StatBoostUpgradeColorItem {
  std::string Identifier;  // the last part of the name of a level's picture, after the last "_"
  StatBoostUpgradeColors Colors;
  RECORD(StatBoostUpgradeColorItem)
};
class StatBoostUpgradeColorsConfig : public Engine::DataAsset {
 public:
  // Returns null if there are no such colours.
  const StatBoostUpgradeColors* GetColorConfigById(const std::string& identifier) const;

 private:
  std::vector<StatBoostUpgradeColorItem> _upgradeColorItem;
  DESCRIBED(StatBoostUpgradeColorsConfig)
};

// The popup in which the player buys levels of a boost, as many at once as they can pay for. After a boost's last level
// it shows the next boost of the group. Another popup may cover it for a while.
class StatBoostItemUpgradeViewModel : public StatBoostPart {
 public:
  PropertyBinding<std::vector<std::shared_ptr<MaterialDataInfo>>> Cost;
  PropertyBinding<std::string> UpgradeBoostValue, UpgradeBoostValueSum, LevelToUpgradeText;
  PropertyBinding<std::string> GroupTitleLocKey, CategoryTitleLocKey, ButtonTextLocKey;
  PropertyBinding<std::string> BoostTrigger;  // starts the clip
  PropertyBinding<bool> HasSufficientResources, HasGlobalBoosts;
  PropertyBinding<bool> IsPlusButtonEnabled, IsMinusButtonEnabled, IsLeftRightButtonEnabled;
  PropertyBinding<std::vector<std::string>> GroupBoostSprites;   // tags
  PropertyBinding<std::string> CurrentBoostLevelIcon, SlotIcon;  // tags
  PropertyBinding<std::vector<StatBoostItemDetailsListItemContext>> BoostLevels;
  PropertyBinding<Engine::Color> ScrollColor, GlowColor;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

  void BuyOrUpgrade();
  void SkipUpgradeAnimation();
  void UpdateView();  // called by the clip, at its end
  void OnPlusClicked() { ChooseLevel(_levelIndex + 1); }
  void OnMinusClicked() { ChooseLevel(_levelIndex - 1); }
  void OnLeftButtonClicked() { AdvanceToNonMaxedBoostItem(-1); }
  void OnRightButtonClicked() { AdvanceToNonMaxedBoostItem(1); }
  void FindMaterials();
  void CheckMaxedAndClose();  // called by the clip; closes the popup if there is nothing left to buy
  void CloseUpgradeView();

 protected:
  void Draw() override;

 private:
  void ChooseLevel(int32_t levelIndex);
  void ShowUpgrade();
  void ShowColors();
  void AdvanceToNonMaxedBoostItem(int32_t step);
  Engine::Routine PlayUpgrade();
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);
  void Reopen();

  std::string _upgradeTrigger, _skipTrigger;
  Engine::Ref<StatBoostUpgradeColorsConfig> _colorsConfig;
  StatBoostUpgradeColors _fallbackColors;
  int32_t _levelIndex = 0;      // the highest level that the player wants to buy now
  Engine::RoutineHandle _clip;  // of an upgrade
  bool _isCovered = false;      // another popup lies over this one
  DESCRIBED(StatBoostItemUpgradeViewModel)
};

}  // namespace Quib
