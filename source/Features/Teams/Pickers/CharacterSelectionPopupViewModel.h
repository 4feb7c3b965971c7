#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class StageRestrictions;
class Team;
struct CharacterListSortOption;

// From what a place of the team is filled: all who can be chosen, or on the other tab the player's saved teams.
class CharacterSelectionPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RecyclerContext> CharacterRows, TeamsList;
  PropertyBinding<bool> IsOnTeamTab, DisplayTabs;
  PropertyBinding<bool> IsOnTeamEditor;   // the team is to be saved, or the saved ones are arranged
  PropertyBinding<bool> NoTeamAvailable;  // he has saved none
  PropertyBinding<bool> EnableRestrictionText, EnableCapText;
  PropertyBinding<std::string> RestrictionText, CapText;  // who may fight here; how strong they may be

  void OnShow() override;
  void OnHide() override;
  void OnToonTabClicked();
  void OnTeamsTabClicked();
  void OnToggleManageClicked() { IsOnTeamEditor = !IsOnTeamEditor; }
  void ClosePopup();

 private:
  using Teams = std::vector<std::shared_ptr<Team>>;

  void DescribeStage();
  void ShowTab();
  void ListCharacters(ERecyclerListBehavior behavior);
  void HandleOrder(const CharacterListSortOption&);
  void HandleFilter();
  void HandleTeams(const Teams&);
  DESCRIBED(CharacterSelectionPopupViewModel)
};

}  // namespace Quib
