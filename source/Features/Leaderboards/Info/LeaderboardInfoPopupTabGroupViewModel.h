#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"

namespace Quib {

// The tabs of the popup that explains an event. Each tab is a UI state.
class LeaderboardInfoPopupTabGroupViewModel : public ViewModelOf<EventLeaderboardInfo> {
 public:
  PropertyBinding<bool> IsEventDetailsButtonSelected, IsEventMilestonesButtonSelected,
      IsIndividualContributionButtonSelected;
  PropertyBinding<bool> IsIndividualContributionButtonActive;  // only for events in which alliances compete
  PropertyBinding<std::string> EventDetailsTitleLocKey;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnEventDetailsButtonClick();
  void OnEventMilestonesButtonClick();
  void OnIndividualContributionButtonClick();

 private:
  void Select(PropertyBinding<bool>& tab, const std::string& state);

  static constexpr const char* DEFAULT_LOC_KEY = "leaderboard_panel_details_tab";
  static constexpr const char* ZAPH_BASED_TITLE_LOC_KEY = "leaderboard_panel_details_tab_zaph_rnd";
  DESCRIBED(LeaderboardInfoPopupTabGroupViewModel)
};

}  // namespace Quib
