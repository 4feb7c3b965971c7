#include "source/Features/Collection/Teams/CollectionTeamsViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Collection/TeamCard/TeamItemViewModel.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CollectionTeamsViewModel, InitializableViewModel, Tabs, SelectedTab, _featuredTeam);
DESCRIBE(CollectionTeamsTabViewModel, InitializableViewModel, TabName, IsPlayerTab, IsSelected, OnTabSelected);
DESCRIBE(TeamSectionViewModel, InitializableViewModel, TeamsList, IsPlayerTab, OnManageButtonClicked);

using Teams = TeamTabsFacade::Teams;

Teams TeamsTab::ListTeams() const {
  const auto facade = The<TeamTabsFacade>();
  if (IsPlayers()) return facade->GetListedTeams();
  const auto& sections = facade->LiveOpsTeamsConfig().LiveOpsSections;
  if (size_t(Index) >= sections.size()) return {};
  const auto& teams = sections[size_t(Index)].GetTeams();
  return {teams.begin(), teams.end()};
}

// ---- The screen

void CollectionTeamsViewModel::Initialize() {
  The<TeamTabsFacade>()->OnLiveOpsTeamsUpdated.Add(Engine::Bind<&CollectionTeamsViewModel::HandleNewTeams>(this));
}

void CollectionTeamsViewModel::OnShow() {
  InitializableViewModel::OnShow();
  HandleNewTeams();
}

void CollectionTeamsViewModel::HandleNewTeams() {
  if (!IsShown()) return;
  ListTabs();
  ShowFeaturedTeam();
}

// The selected tab stays selected if it still exists.
void CollectionTeamsViewModel::ListTabs() {
  std::vector<TeamsTab> tabs;
  for (const LiveOpsTabData& section : The<TeamTabsFacade>()->LiveOpsTeamsConfig().LiveOpsSections) {
    if (tabs.size() < size_t(TeamsTab::PlayersIndex)) tabs.push_back({int32_t(tabs.size()), section.Name});
  }
  tabs.push_back({TeamsTab::PlayersIndex, "teams_tab_my_teams"});
  const bool isFirst = Tabs->empty();
  const auto chosen = std::ranges::find(tabs, SelectedTab->Index, &TeamsTab::Index);
  const TeamsTab selected = isFirst || chosen == tabs.end() ? tabs.front() : *chosen;
  Tabs = tabs;
  SelectedTab = selected;
}

void CollectionTeamsViewModel::ShowFeaturedTeam() {
  const std::shared_ptr<Team> team = The<TeamTabsFacade>()->LiveOpsTeamsConfig().FeaturedTeam;
  if (_featuredTeam) _featuredTeam->UpdateIfDirty(team);
}

// ---- A tab

void CollectionTeamsTabViewModel::Initialize() {
  _screen = Owner().FindAbove<CollectionTeamsViewModel>();
  if (_screen)
    _screen->SelectedTab.OnPropertyChanged.Add(Engine::Bind<&CollectionTeamsTabViewModel::MarkSelected>(this));
}

void CollectionTeamsTabViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  IsPlayerTab = _data->IsPlayers();
  TabName = Localized(_data->Name);
  MarkSelected({});
}

void CollectionTeamsTabViewModel::MarkSelected(const Engine::Any&) {
  IsSelected = _data && _screen && _screen->SelectedTab->Index == _data->Index;
}

void CollectionTeamsTabViewModel::OnTabSelected() {
  if (_data && _screen) _screen->SelectedTab = *_data;
}

// ---- Its teams

void TeamSectionViewModel::Initialize() {
  _screen = Owner().FindAbove<CollectionTeamsViewModel>();
  if (_screen) _screen->SelectedTab.OnPropertyChanged.Add(Engine::Bind<&TeamSectionViewModel::HandleTab>(this));
  const auto update = [this](const Teams&) {
    if (IsPlayerTab) ListTeams(ERecyclerListBehavior::KeepPositionOnUpdateAndDisable);
  };
  The<TeamTabsFacade>()->OnPlayerTeamsUpdated.Add(Engine::Bind(this, update));
}

void TeamSectionViewModel::OnShow() {
  InitializableViewModel::OnShow();
  HandleTab({});
}

void TeamSectionViewModel::HandleTab(const Engine::Any&) {
  using enum ERecyclerListBehavior;
  if (!_screen) return;
  const TeamsTab& tab = _screen->SelectedTab;
  const bool isNew = std::exchange(_shownTab, tab.Index) != tab.Index;
  IsPlayerTab = tab.IsPlayers();
  ListTeams(isNew ? Reset : KeepPositionOnUpdateAndDisable);
  if (isNew) TrackTab(tab.ListTeams());
}

// The featured team is left out, since the screen shows it on top. A tab without other teams lists it anyway.
void TeamSectionViewModel::ListTeams(ERecyclerListBehavior behavior) {
  Teams teams = _screen->SelectedTab->ListTeams();
  if (teams.size() > 1) std::erase(teams, The<TeamTabsFacade>()->LiveOpsTeamsConfig().FeaturedTeam);
  TeamsList = RecyclerContext{.Elements = std::move(teams), .Behavior = behavior};
}

void TeamSectionViewModel::OnManageButtonClicked() {
  Morvent::UIManager::Instance().ChangeState(CollectionStates::COLLECTION_TEAMS_MANAGE);
}

// ---- Analytics

static std::string Item(const std::string& type, const std::string& value) {
  return "[type: \"" + type + "\", value: " + value + "]";
}
static std::string Quoted(const std::string& text) { return "\"" + text + "\""; }
static std::string Ids(const Teams& teams) {
  std::string ids;
  for (const auto& team : teams) ids += (ids.empty() ? "" : ",") + Quoted(team->Id);
  return "[" + ids + "]";
}

void TeamSectionViewModel::TrackTab(const Teams& listed) const {
  const auto facade = The<TeamTabsFacade>();
  // PlayerTeams leaves out the empty place for one more.
  const Teams& teams = IsPlayerTab ? facade->PlayerTeams() : listed;
  const auto featured = facade->LiveOpsTeamsConfig().FeaturedTeam;
  std::vector<std::string> items{Item("number_of_teams", Quoted(std::to_string(teams.size()))),
                                 Item(IsPlayerTab ? "my_teams" : "theme_teams", Ids(teams)),
                                 Item("featured_team_id", Quoted(featured ? featured->Id : ""))};
  if (IsPlayerTab) {
    items.push_back(Item("available_slots", Quoted(std::to_string(facade->AvailableTeamSlotsAmount()))));
    items.push_back(Item("slots_used", Quoted(std::to_string(teams.size()))));
  }
  std::string content = "\n[";
  for (const std::string& item : items) content += (content == "\n[" ? "\n    " : ",\n    ") + item;
  using namespace Kestrix::Analytics;
  AnalyticsManager::TrackUI({.ScreenId = "COLLECTION_TEAMS",
                             .ScreenName = IsPlayerTab ? "My Teams" : "Theme Teams",
                             .ScreenType = Vocabulary::UIScreenType::Screen(),
                             .ScreenCategory = "Roster",
                             .ScreenSubcategory = "Teams",
                             .InteractionType = Vocabulary::UIInteractionType::Load(),
                             .ScreenContent = content + "\n]"});
}

}  // namespace Quib
