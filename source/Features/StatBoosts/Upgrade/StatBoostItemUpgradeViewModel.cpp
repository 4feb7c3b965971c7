#include "source/Features/StatBoosts/Upgrade/StatBoostItemUpgradeViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/MaterialDataInfo.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

DESCRIBE(StatBoostUpgradeColors, void, ScrollColor, GlowColor);
DESCRIBE(StatBoostUpgradeColorItem, void, Identifier, Colors);
DESCRIBE(StatBoostUpgradeColorsConfig, Engine::DataAsset, _upgradeColorItem);
DESCRIBE(StatBoostItemUpgradeViewModel, StatBoostPart, Cost, UpgradeBoostValue, UpgradeBoostValueSum,
         LevelToUpgradeText, GroupTitleLocKey, CategoryTitleLocKey, ButtonTextLocKey, BoostTrigger,
         HasSufficientResources, HasGlobalBoosts, IsPlusButtonEnabled, IsMinusButtonEnabled, IsLeftRightButtonEnabled,
         GroupBoostSprites, CurrentBoostLevelIcon, SlotIcon, BoostLevels, ScrollColor, GlowColor, BuyOrUpgrade,
         SkipUpgradeAnimation, UpdateView, OnPlusClicked, OnMinusClicked, OnLeftButtonClicked, OnRightButtonClicked,
         FindMaterials, CheckMaxedAndClose, CloseUpgradeView, _upgradeTrigger, _skipTrigger, _colorsConfig,
         _fallbackColors);

static constexpr const char *STAT_BOOST_BTN_BUY_LOC_KEY = "tech_tree_btn_buy",
                            *STAT_BOOST_BTN_UPGRADE_LOC_KEY = "tech_tree_btn_upgrade",
                            *BOOST_LEVEL_TITLE_FORMAT_LOC_KEY = "tech_tree_boost_level_title";
static constexpr int32_t _layer = UILayerConstants::STAT_BOOST_POPUP_LAYER;
static constexpr float _longestClip = 5;  // seconds; a clip that doesn't end must not block the popup

void StatBoostItemUpgradeViewModel::HandleCreation() {
  StatBoostPart::HandleCreation();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&StatBoostItemUpgradeViewModel::HandleState>(this));
}
void StatBoostItemUpgradeViewModel::OnShow() {
  _levelIndex = 0;
  StatBoostPart::OnShow();
}
void StatBoostItemUpgradeViewModel::OnHide() {
  StopRoutine(_clip);
  StatBoostPart::OnHide();
}

// ---- The levels on offer

static std::ptrdiff_t CountLeft(const StatBoostItem& item) {  // how many boosts of the same group can still be upgraded
  return std::ranges::count_if(item.Row(), &StatBoostItem::IsNotMaxed);
}

void StatBoostItemUpgradeViewModel::Draw() {
  if (_clip.IsRunning()) return;  // the popup doesn't change during the clip
  const auto left = CountLeft(_item);
  if (left == 0) return CloseUpgradeView();
  if (_item.IsMaxed()) return AdvanceToNonMaxedBoostItem(1);
  const int32_t level = _item.CurrentLevel();
  TabType = _item.Tab;
  HasGlobalBoosts = The<StatBoostFacade>()->GlobalBoostsEnabled();
  ButtonTextLocKey = level == 0 ? STAT_BOOST_BTN_BUY_LOC_KEY : STAT_BOOST_BTN_UPGRADE_LOC_KEY;
  GroupTitleLocKey = _item.Group()->TitleLocKey;
  CategoryTitleLocKey = _item.Category()->Title;
  IsLeftRightButtonEnabled = left > 1;
  SlotIcon = _item.GetCategoryIconTag();
  Update(GroupBoostSprites, _item.GetIconsTags());
  Update(BoostLevels, _item.GetLevelList());
  ShowColors();
  ChooseLevel(_levelIndex);
}

void StatBoostItemUpgradeViewModel::ShowColors() {
  const std::string picture = _item.GetLevelIconPath(_item.NextLevelIndex() + 1);
  const auto* found =
      _colorsConfig ? _colorsConfig->GetColorConfigById(picture.substr(picture.rfind('_') + 1)) : nullptr;
  const StatBoostUpgradeColors& colors = found ? *found : _fallbackColors;
  ScrollColor = colors.ScrollColor;
  GlowColor = colors.GlowColor;
}
const StatBoostUpgradeColors* StatBoostUpgradeColorsConfig::GetColorConfigById(const std::string& identifier) const {
  const auto item = std::ranges::find(_upgradeColorItem, identifier, &StatBoostUpgradeColorItem::Identifier);
  return item == _upgradeColorItem.end() ? nullptr : &item->Colors;
}

// Keeps the choice between the next level and the highest one that the player can pay.
void StatBoostItemUpgradeViewModel::ChooseLevel(int32_t levelIndex) {
  const int32_t next = _item.NextLevelIndex(), highest = std::max(next, _item.GetMaxBatchUpgradeLevel());
  _levelIndex = std::clamp(levelIndex, next, highest);
  IsPlusButtonEnabled = _levelIndex < highest;
  IsMinusButtonEnabled = _levelIndex > next;
  ShowUpgrade();
}

void StatBoostItemUpgradeViewModel::ShowUpgrade() {
  const auto cost = _item.GetAccumulatedIngredient(_levelIndex);
  const auto [regional, global] = _item.GetBoostsSum(_levelIndex);
  const Battle::CustomFloat sum = HasGlobalBoosts ? regional + global : regional;
  const std::string percent = sum.ToString(StatBoostConstants::PERCENT_FORMAT_1);
  HasSufficientResources = RecipeChecker::CanPurchase(cost);
  UpgradeBoostValue = percent;
  UpgradeBoostValueSum =
      HasGlobalBoosts
          ? StringUtils::TryFormat(StatBoostConstants::SUM_LABEL_FORMAT, StatBoostUtils::ToPercent(regional),
                                   StatBoostUtils::ToPercent(global), StatBoostUtils::ToPercent(sum))
          : percent;
  LevelToUpgradeText = Localized(BOOST_LEVEL_TITLE_FORMAT_LOC_KEY, _levelIndex + 1);
  CurrentBoostLevelIcon = _item.GetLevelIconPath(_levelIndex + 1);
  std::vector<std::shared_ptr<MaterialDataInfo>> materials;
  for (const auto& [itemId, amount] : cost) {
    materials.push_back(
        std::make_shared<MaterialDataInfo>(itemId, amount, The<InventoryFacade>(), *The<GameItemFacade>()));
  }
  Cost = std::move(materials);
}

void StatBoostItemUpgradeViewModel::AdvanceToNonMaxedBoostItem(int32_t step) {
  const auto row = _item.Row();
  const auto count = std::ssize(row);
  const auto here = std::ranges::find(row, _item) - row.begin();
  for (std::ptrdiff_t i = 1; i <= count; ++i) {
    const auto& next = row[size_t((here + step * i + count * i) % count)];
    if (next.IsMaxed()) continue;
    _item = next;
    _levelIndex = 0;
    return Draw();
  }
}

// ---- Buying

void StatBoostItemUpgradeViewModel::BuyOrUpgrade() {
  if (!HasSufficientResources || _clip.IsRunning()) return;
  _clip = StartRoutine(PlayUpgrade());
  The<StatBoostFacade>()->Upgrade(_item.GetAccumulatedIngredient(_levelIndex), _item.GroupId, _item.CategoryId,
                                  int16_t(_item.CurrentLevel()), int16_t(_levelIndex + 1));
}
Engine::Routine StatBoostItemUpgradeViewModel::PlayUpgrade() {
  BoostTrigger = _upgradeTrigger;
  co_await Engine::Seconds(_longestClip);
  Redraw();
}
void StatBoostItemUpgradeViewModel::SkipUpgradeAnimation() {
  if (_clip.IsRunning()) BoostTrigger = _skipTrigger;
}

void StatBoostItemUpgradeViewModel::UpdateView() {
  StopRoutine(_clip);
  Redraw();
}

void StatBoostItemUpgradeViewModel::FindMaterials() {
  std::vector<GIQuantifiedGameItemReference> materials;
  for (const auto& cost : Cost.Value()) materials.emplace_back(cost->MaterialId, cost->RequiredQuantity);
  The<ResourceSearchFacade>()->FindResources(materials);
}

// ---- Other popups in the same layer

void StatBoostItemUpgradeViewModel::CheckMaxedAndClose() {
  if (CountLeft(_item) == 0) CloseUpgradeView();
}
void StatBoostItemUpgradeViewModel::CloseUpgradeView() { UIManager::Instance().DisableLayer(_layer); }

void StatBoostItemUpgradeViewModel::HandleState(const std::string& previous, const std::string& next, int32_t layer,
                                                const Engine::Any&) {
  if (layer == 0 && next != State::STAT_BOOST_UPGRADE_MENU) {  // the player has gone to another screen
    _isCovered = false;
    if (UIManagerUtils::IsAtUIState(State::STAT_BOOST_POPUP)) CloseUpgradeView();
  }
  if (layer != _layer) return;
  if (next != State::NONE) {
    _isCovered = next != State::STAT_BOOST_POPUP && (_isCovered || previous == State::STAT_BOOST_POPUP);
  } else if (std::exchange(_isCovered, false)) {
    Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&StatBoostItemUpgradeViewModel::Reopen>(this));
  }
}
void StatBoostItemUpgradeViewModel::Reopen() {
  if (UIManagerUtils::IsAtStateOnly(State::STAT_BOOST_UPGRADE_MENU)) {
    UIManager::Instance().ChangeState(State::STAT_BOOST_POPUP, _item);
  }
}

}  // namespace Quib
