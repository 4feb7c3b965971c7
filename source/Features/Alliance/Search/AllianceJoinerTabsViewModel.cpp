#include "source/Features/Alliance/Search/AllianceJoinerTabsViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Alliance/AllianceMessages.h"

namespace Quib {

DESCRIBE(AllianceJoinerTabsViewModel, TabControllerViewModel, RecommendedActive, TopLeaderboardActive, TopGlobalActive,
         TopLocalActive, SearchActive, CreateActive, OnRecommendedTabClicked, OnTopGlobalTabClicked,
         OnTopLocalTabClicked, OnSearchTabClicked, OnCreateTabClicked, RefreshRecommendedAlliancesClick);

void AllianceJoinerTabsViewModel::HandleCreation() {
  TabControllerViewModel::HandleCreation();
  ListenWhileShown<&AllianceJoinerTabsViewModel::HandleError>(this);
}
void AllianceJoinerTabsViewModel::HandleError(const AllianceErrorNotificationMessage& error) {
  ShowAllianceError(error);
}

void AllianceJoinerTabsViewModel::SetData(const Engine::Any& data) {
  if (const auto* tab = data.As<EAllianceJoinerTab>()) startTabId = int32_t(*tab);
}

void AllianceJoinerTabsViewModel::ActivateTabs(int32_t tabId) {
  using enum EAllianceJoinerTab;
  _currentTab = EAllianceJoinerTab(tabId);
  RecommendedActive = _currentTab == Recommended;
  TopGlobalActive = _currentTab == TopGlobal;
  TopLocalActive = _currentTab == TopLocal;
  TopLeaderboardActive = TopGlobalActive || TopLocalActive;
  SearchActive = _currentTab == Search;
  CreateActive = _currentTab == Create;
  TabControllerViewModel::ActivateTabs(tabId);
}

Engine::Any AllianceJoinerTabsViewModel::GetContext(int32_t) { return int32_t(_currentTab); }

void AllianceJoinerTabsViewModel::RefreshRecommendedAlliancesClick() {
  Morvent::MessageRouter::RaiseMessage(GetRecommendendAlliancesMessage());
}

}  // namespace Quib
