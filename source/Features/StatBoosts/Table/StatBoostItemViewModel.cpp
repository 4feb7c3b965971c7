#include "source/Features/StatBoosts/Table/StatBoostItemViewModel.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/Table/StatBoostViewModel.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BoostHighlightColor::HighlightColor, void, IconName, ColorHighlight);
DESCRIBE(BoostHighlightColor, Engine::DataAsset, _fallbackColor, _highlightColors);
DESCRIBE(StatBoostItemViewModel, StatBoostPart, Level, HasSufficientResources, HasBoost, Icon, SlotIcon, Progress,
         BoostValue, ColorHighlight, OnBoostItemClicked, _highlightColors);

Engine::Color BoostHighlightColor::GetHighlightColor(const std::string& spriteName) const {
  const auto fits = [&](const HighlightColor& one) { return spriteName.find(one.IconName) != std::string::npos; };
  const auto found = std::ranges::find_if(_highlightColors, fits);
  return found == _highlightColors.end() ? _fallbackColor : found->ColorHighlight;
}

void StatBoostItemViewModel::Draw() {
  if (_item.IsEmpty()) return ClearBindings();
  const int32_t level = _item.CurrentLevel();
  const std::string icon = _item.GetLevelIconPath(level);
  const auto group = _item.Group();
  TabType = _item.Tab;
  Level = level;
  Icon = icon;
  SlotIcon = _item.GetCategoryIconTag();
  // The server may have removed levels that the player had bought.
  const auto levels = int32_t(_item.BoostCurveLevels().size());
  Progress = StringUtils::TryFormat("{0}/{1}", std::min(level, levels), levels);
  BoostValue = GetBoostValue();
  HasBoost = !BoostValue.Value().empty();
  HasSufficientResources = group->IsUnlocked && _item.CanPayNext();
  if (_highlightColors) ColorHighlight = _highlightColors->GetHighlightColor(icon.empty() ? "slot" : icon);
}

// The boost of the group's own characters, plus what all characters gain from the boosts of all groups.
std::string StatBoostItemViewModel::GetBoostValue() const {
  const auto* level = _item.Group()->GetLevel(_item.CategoryId, _item.CurrentLevel());
  if (!level) return "";
  const auto& boosts = level->RegionalBoost;
  const auto facade = The<StatBoostFacade>();
  Battle::CustomFloat value = StatBoostUtils::GetFirstElementValue(boosts);
  if (!boosts.empty() && facade->GlobalBoostsEnabled()) {
    value += facade->GetPlayerInfo()->GetTotalGlobalBoostByCategory(boosts.begin()->first);
  }
  return StringUtils::TryFormat("+{0}%", StatBoostUtils::ToPercent(value));
}

void StatBoostItemViewModel::OnBoostItemClicked() {
  if (!UIManagerUtils::IsStatBoostState() || _item.IsEmpty()) return;
  if (const auto table = Owner().FindAbove<StatBoostViewModel>()) table->SelectItem(Owner());
  StatBoostUtils::Toggle(UIStateConstants::STAT_BOOST_UPGRADE_MENU, _item);
}

}  // namespace Quib
