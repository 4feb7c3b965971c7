#include "source/Features/StatBoosts/StatBoostUtils.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using State = UIStateConstants;
using Tab = EStatBoostTabType;

// ---- The open tab and panel

StatBoostItem StatBoostUtils::GetOpenItem() {
  if (UIManagerUtils::IsAtUIState(State::STAT_BOOST_V2_MAIN_MENU)) return {.Tab = Tab::StatBoostV2AllianceWars};
  const Engine::Any context = UIManagerUtils::GetContextForState(UIManagerUtils::GetActiveStateOnLayer(0));
  const auto* item = context.As<StatBoostItem>();
  return item ? *item : StatBoostItem();
}
bool StatBoostUtils::IsPanel(std::string_view state) {
  return state == State::STAT_BOOST_TOONS_MENU || state == State::STAT_BOOST_UPGRADE_MENU ||
         state == State::STAT_BOOST_ATTRIBUTES_MENU || state == State::STAT_BOOST_GLOBAL_MENU;
}

void StatBoostUtils::Toggle(const char* panelState, const StatBoostItem& item) {
  const bool isOpen = UIManagerUtils::IsAtUIState(panelState) && GetOpenItem() == item;
  if (isOpen) return Morvent::UIManager::Instance().ChangeState(GetTabUIState(item.Tab));
  Morvent::UIManager::Instance().ChangeState(panelState, item);
}

const char* StatBoostUtils::GetTabUIState(Tab tabType) {
  return tabType == Tab::StatBoostV1Arena          ? State::STAT_BOOST_MAIN_MENU
         : tabType == Tab::StatBoostV2AllianceWars ? State::STAT_BOOST_V2_MAIN_MENU
                                                   : "";
}

// ---- Conversions

Battle::EStatBoostType StatBoostUtils::GetStatBoostTypeByTab(int32_t index, Tab tabType) {
  using enum Battle::EStatBoostType;
  static const std::map<Tab, std::vector<Battle::EStatBoostType>> statsOfTabs{
      {Tab::StatBoostV1Arena, {Attack, Defense, Health, Speed}},
      {Tab::StatBoostV2AllianceWars, {CriticalDamage, CriticalDefense, DebuffAccuracy, DebuffResistance}}};
  const auto stats = statsOfTabs.find(tabType);
  const bool isKnown = stats != statsOfTabs.end() && index >= 0 && size_t(index) < stats->second.size();
  return isKnown ? stats->second[size_t(index)] : Piercing;
}

Battle::CustomFloat StatBoostUtils::GetFirstElementValue(const Battle::StatBoosts& boosts) {
  return boosts.empty() ? Battle::CustomFloat() : boosts.begin()->second;
}
std::string StatBoostUtils::ToPercent(Battle::CustomFloat share) { return (share * 100).ToString("0.##"); }

}  // namespace Quib
