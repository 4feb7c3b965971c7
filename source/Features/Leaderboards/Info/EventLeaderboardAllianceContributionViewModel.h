#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardItemViewModel.h"

namespace Quib {

// What each member of the player's alliance has contributed to an event: the best three, then the others.
class EventLeaderboardAllianceContributionViewModel : public ViewModelOf<EventLeaderboardInfo> {
 public:
  PropertyBinding<std::vector<LeaderboardCompetitorInfo>> CompetitorsInfoList;  // all but the best three
  PropertyBinding<RawImageBindingSetup> ScoreIcon;
  PropertyBinding<bool> IsLoadingData, NoPlayers, HasTopPlayersOnly;
  PropertyBinding<Engine::Color> EventLeaderboardTitleRibbonColor;

  void OnShow() override;
  void OnHide() override;

 private:
  bool HasMembers() const;
  void ShowMembers(const EventLeaderboardInfo::Competitors& members);

  Engine::Ref<LeaderboardItemViewModel> _first, _second, _third;
  LatestResponse _members;
  DESCRIBED(EventLeaderboardAllianceContributionViewModel)
};

// Scrolls a ranking to the player's own row.
class EventLeaderboardCompetitorCentralizerComponent
    : public GenericScrollRectItemCentralizerComponent<LeaderboardItemViewModel> {
 protected:
  bool Evaluate(const LeaderboardItemViewModel& item) const override { return item.ShowHighlightedBackgroundBinding; }
  DESCRIBED(EventLeaderboardCompetitorCentralizerComponent)
};

}  // namespace Quib
