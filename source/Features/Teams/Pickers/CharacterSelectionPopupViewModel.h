#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class Team;
struct CharacterListSortOption;

// The popup that fills a slot of the team: one tab lists the characters, the other one the player's saved teams.
class CharacterSelectionPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RecyclerContext> CharacterRows, TeamsList;
  PropertyBinding<bool> IsOnTeamTab, DisplayTabs;
  PropertyBinding<bool> IsOnTeamEditor;   // a team is being edited, or the saved teams are being sorted
  PropertyBinding<bool> NoTeamAvailable;  // the player has saved no team
  PropertyBinding<bool> EnableRestrictionText, EnableCapText;
  // The stage's rules for characters; its limits for their strength.
  PropertyBinding<std::string> RestrictionText, CapText;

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
