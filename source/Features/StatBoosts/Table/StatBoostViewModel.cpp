#include "source/Features/StatBoosts/Table/StatBoostViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/StatBoostMessages.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

DESCRIBE(StatBoostViewModel, StatBoostPart, BoostGroups, BoostCategories, IsScrollable, HasGlobalBoosts,
         SelectedElement, SelectedGroup, SelectedHeaderInfo, GlobalInfoSelected, SelectedPosition,
         SelectedGroupPosition, GroupWidthAppend, OnHeaderInfoSelected, OnGlobalBoostsHeaderInfoSelected,
         UnselectCurrentSelection, _list);

static constexpr size_t _rowsOnTheScreen = 5;

void StatBoostViewModel::HandleCreation() {
  StatBoostPart::HandleCreation();
  _backButton = The<BackButtonFacade>();
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&StatBoostViewModel::HandleStateWillChange>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&StatBoostViewModel::HandleStateChanged>(this));
}

void StatBoostViewModel::Draw() {
  const StatBoostItem open = StatBoostUtils::GetOpenItem();
  TabType = open.Tab;
  const auto config = The<StatBoostFacade>()->GetConfig();
  std::vector<StatBoostItem> groups;
  if (config && config->GetStatBoostTab(open.Tab)) {
    for (const auto& group : config->Groups) groups.push_back({open.Tab, group->Identifier, ""});
  }
  IsScrollable = groups.size() > _rowsOnTheScreen;
  Update(BoostGroups, std::move(groups));
  Update(BoostCategories, StatBoostItem{.Tab = open.Tab}.Row());
  HasGlobalBoosts = The<StatBoostFacade>()->GlobalBoostsEnabled();
  SelectedHeaderInfo = UIManagerUtils::IsAtUIState(State::STAT_BOOST_ATTRIBUTES_MENU);
  GlobalInfoSelected = UIManagerUtils::IsAtUIState(State::STAT_BOOST_GLOBAL_MENU);
  if (open.GroupId.empty()) SelectedElement = SelectedGroup = false;
}

void StatBoostViewModel::OnHide() {
  StatBoostPart::OnHide();
  SelectedElement = SelectedGroup = false;
}

// ---- Marking what the panel shows

void StatBoostViewModel::OnHeaderInfoSelected() {
  StatBoostUtils::Toggle(State::STAT_BOOST_ATTRIBUTES_MENU, {.Tab = StatBoostUtils::GetOpenItem().Tab});
}
void StatBoostViewModel::OnGlobalBoostsHeaderInfoSelected() {
  StatBoostUtils::Toggle(State::STAT_BOOST_GLOBAL_MENU, {.Tab = StatBoostUtils::GetOpenItem().Tab});
}
void StatBoostViewModel::UnselectCurrentSelection() {
  UIManager::Instance().ChangeState(StatBoostUtils::GetTabUIState(StatBoostUtils::GetOpenItem().Tab));
}

void StatBoostViewModel::SelectItem(const Engine::SceneObject& cell) {
  SelectedPosition = _list->ToLocal(cell.Position());
  SelectedGroup = false;
  SelectedElement = true;
}
void StatBoostViewModel::SelectGroup(const Engine::SceneObject& row, float widthAppend) {
  GroupWidthAppend = widthAppend;
  SelectedGroupPosition = _list->ToLocal(row.Position()) - Engine::Vector3{widthAppend, 0, 0};
  SelectedElement = false;
  SelectedGroup = true;
}

// ---- The way back: the table and its panels count as one screen, which remembers the last tab

static bool IsTab(const std::string& state) {
  return state == State::STAT_BOOST_MAIN_MENU || state == State::STAT_BOOST_V2_MAIN_MENU;
}

void StatBoostViewModel::HandleStateWillChange(const std::string& previous, const std::string& next, int32_t,
                                               const Engine::Any&) {
  if (!IsTab(next)) return;
  if (IsTab(previous) || StatBoostUtils::IsPanel(previous)) _backButton->RemoveLastStateEntry();
  Morvent::MessageRouter::RaiseMessage(StatBoostElementMessage{});
}
void StatBoostViewModel::HandleStateChanged(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  if (StatBoostUtils::IsPanel(next)) _backButton->RemoveLastStateEntry();
  const bool isGroup = next == State::STAT_BOOST_TOONS_MENU;
  if (isGroup || next == State::STAT_BOOST_UPGRADE_MENU) {
    Morvent::MessageRouter::RaiseMessage(StatBoostElementMessage{.IsSelected = true, .IsGroup = isGroup});
  }
}

}  // namespace Quib
