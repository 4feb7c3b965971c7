#pragma once

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

struct AllianceErrorNotificationMessage;

// The ways to an alliance: recommended ones, the best of the rankings, a search, and founding one.
class AllianceJoinerTabsViewModel : public TabControllerViewModel {
 public:
  PropertyBinding<bool> RecommendedActive, TopLeaderboardActive, TopGlobalActive, TopLocalActive, SearchActive,
      CreateActive;

  AllianceJoinerTabsViewModel() { startTabId = int32_t(EAllianceJoinerTab::Recommended); }
  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void ActivateTabs(int32_t tabId) override;
  using TabControllerViewModel::GetContext;
  Engine::Any GetContext(int32_t tabId) override;

  void OnRecommendedTabClicked() { Open(EAllianceJoinerTab::Recommended); }
  void OnTopGlobalTabClicked() { Open(EAllianceJoinerTab::TopGlobal); }
  void OnTopLocalTabClicked() { Open(EAllianceJoinerTab::TopLocal); }
  void OnSearchTabClicked() { Open(EAllianceJoinerTab::Search); }
  void OnCreateTabClicked() { Open(EAllianceJoinerTab::Create); }
  void RefreshRecommendedAlliancesClick();

 private:
  void Open(EAllianceJoinerTab tab) { ActivateTabs(int32_t(tab)); }
  void HandleError(const AllianceErrorNotificationMessage& error);

  EAllianceJoinerTab _currentTab = EAllianceJoinerTab::Recommended;
  DESCRIBED(AllianceJoinerTabsViewModel)
};

}  // namespace Quib
