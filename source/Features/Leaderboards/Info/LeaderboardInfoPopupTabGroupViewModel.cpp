#include "source/Features/Leaderboards/Info/LeaderboardInfoPopupTabGroupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

DESCRIBE(LeaderboardInfoPopupTabGroupViewModel, InitializableViewModel, IsEventDetailsButtonSelected,
         IsEventMilestonesButtonSelected, IsIndividualContributionButtonSelected, IsIndividualContributionButtonActive,
         EventDetailsTitleLocKey, OnEventDetailsButtonClick, OnEventMilestonesButtonClick,
         OnIndividualContributionButtonClick);

void LeaderboardInfoPopupTabGroupViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  IsIndividualContributionButtonActive = _data && _data->IsAllianceEvent;
  EventDetailsTitleLocKey = _data && _data->IsZaphRelated() ? ZAPH_BASED_TITLE_LOC_KEY : DEFAULT_LOC_KEY;
}

void LeaderboardInfoPopupTabGroupViewModel::OnShow() {
  ViewModelOf::OnShow();
  IsEventDetailsButtonSelected = UIManagerUtils::IsAtUIState(LeaderboardsStates::LEADERBOARDS_INFO_EVENTS);
  IsEventMilestonesButtonSelected = UIManagerUtils::IsAtUIState(LeaderboardsStates::LEADERBOARDS_INFO_MILESTONES);
  IsIndividualContributionButtonSelected =
      UIManagerUtils::IsAtUIState(LeaderboardsStates::LEADERBOARDS_INDIVIDUAL_CONTRIBUTION);
}

void LeaderboardInfoPopupTabGroupViewModel::Select(PropertyBinding<bool>& tab, const std::string& state) {
  if (tab || !_data) return;
  for (auto* isSelected :
       {&IsEventDetailsButtonSelected, &IsEventMilestonesButtonSelected, &IsIndividualContributionButtonSelected}) {
    *isSelected = isSelected == &tab;
  }
  Morvent::UIManager::Instance().ChangeState(state, _data);
}
void LeaderboardInfoPopupTabGroupViewModel::OnEventDetailsButtonClick() {
  Select(IsEventDetailsButtonSelected, LeaderboardsStates::LEADERBOARDS_INFO_EVENTS);
}
void LeaderboardInfoPopupTabGroupViewModel::OnEventMilestonesButtonClick() {
  Select(IsEventMilestonesButtonSelected, LeaderboardsStates::LEADERBOARDS_INFO_MILESTONES);
}
void LeaderboardInfoPopupTabGroupViewModel::OnIndividualContributionButtonClick() {
  Select(IsIndividualContributionButtonSelected, LeaderboardsStates::LEADERBOARDS_INDIVIDUAL_CONTRIBUTION);
}

}  // namespace Quib
