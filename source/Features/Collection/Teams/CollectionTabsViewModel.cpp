#include "source/Features/Collection/Teams/CollectionTabsViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(CollectionTabsViewModel, ViewModel, DisplayTabs, ShowNewBadge, ToonTabSelected, TeamTabSelected,
         OnToonTabClicked, OnTeamsTabClicked);

void CollectionTabsViewModel::OnShow() {
  ViewModel::OnShow();
  const auto teams = The<TeamTabsFacade>();
  ShouldDisplayTabs(teams->PlayerTeams());
  teams->OnPlayerTeamsUpdated.Remove(Engine::Bind<&CollectionTabsViewModel::ShouldDisplayTabs>(this));
  teams->OnPlayerTeamsUpdated.Add(Engine::Bind<&CollectionTabsViewModel::ShouldDisplayTabs>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&CollectionTabsViewModel::OnAfterViewStateChanged>(this));
}

void CollectionTabsViewModel::OnHide() {
  UIManager::Instance().OnAfterViewStateChange.Remove(
      Engine::Bind<&CollectionTabsViewModel::OnAfterViewStateChanged>(this));
  The<TeamTabsFacade>()->OnPlayerTeamsUpdated.Remove(Engine::Bind<&CollectionTabsViewModel::ShouldDisplayTabs>(this));
  ViewModel::OnHide();
}

// The "new" badge shows only the first time that the player sees the tabs.
void CollectionTabsViewModel::ShouldDisplayTabs(const TeamTabsFacade::Teams&) {
  DisplayTabs = The<TeamTabsFacade>()->IsTeamTabsAvailable();
  if (!DisplayTabs) return;
  using Preferences = PlayerPrefsPersistenceService;
  ShowNewBadge = !Preferences::GetBool(EPersistentDataKey::TeamTabsUnlocked);
  if (ShowNewBadge) Preferences::SetBool(EPersistentDataKey::TeamTabsUnlocked, true);
  MarkTab();
}

void CollectionTabsViewModel::MarkTab() {
  ToonTabSelected = UIManagerUtils::IsAtUIState(CollectionStates::COLLECTION);
  TeamTabSelected = UIManagerUtils::IsAtUIState(CollectionStates::COLLECTION_TEAMS);
}

// The back button skips the other tab.
void CollectionTabsViewModel::Open(const char* state) {
  if (UIManagerUtils::IsAtUIState(state)) return;
  The<BackButtonFacade>()->RemoveLastStateEntry();
  The<TeamTabsFacade>()->LastSelectedTab = state;
  UIManager::Instance().ChangeState(state);
}

}  // namespace Quib
