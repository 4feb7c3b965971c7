#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Teams/TeamTabsFacade.h"

namespace Quib {

class TeamItemViewModel;

// A tab of the teams' screen: a section of ready-made teams, or the player's own.
struct TeamsTab {
  static constexpr int32_t PlayersIndex = 2;  // there are at most two sections before it

  int32_t Index = PlayersIndex;
  std::string Name;  // the key of its text

  bool IsPlayers() const { return Index == PlayersIndex; }
  TeamTabsFacade::Teams ListTeams() const;  // not cached
};

// The screen of all teams: the featured one on top, and a tab for each section.
class CollectionTeamsViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::vector<TeamsTab>> Tabs;
  PropertyBinding<TeamsTab> SelectedTab;

  void Initialize() override;
  void OnShow() override;

 private:
  void ListTabs();
  void ShowFeaturedTeam();
  void HandleNewTeams();

  Engine::Ref<TeamItemViewModel> _featuredTeam;
  DESCRIBED(CollectionTeamsViewModel)
};

class CollectionTeamsTabViewModel : public ViewModelOf<TeamsTab> {
 public:
  PropertyBinding<std::string> TabName;
  PropertyBinding<bool> IsPlayerTab, IsSelected;

  void Initialize() override;
  void OnShow() override;
  void OnTabSelected();

 private:
  void MarkSelected(const Engine::Any&);

  Engine::Ref<CollectionTeamsViewModel> _screen;
  DESCRIBED(CollectionTeamsTabViewModel)
};

// The teams of the chosen tab.
class TeamSectionViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RecyclerContext> TeamsList;
  PropertyBinding<bool> IsPlayerTab;

  void Initialize() override;
  void OnShow() override;
  void OnManageButtonClicked();

 private:
  void HandleTab(const Engine::Any&);
  void ListTeams(ERecyclerListBehavior behavior);
  void TrackTab(const TeamTabsFacade::Teams& listed) const;

  Engine::Ref<CollectionTeamsViewModel> _screen;
  int32_t _shownTab = -1;
  DESCRIBED(TeamSectionViewModel)
};

}  // namespace Quib
