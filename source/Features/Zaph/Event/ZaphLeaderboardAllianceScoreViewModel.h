#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"

namespace Quib {

// The points of the player, or of their alliance, in the leaderboard of a Zaph event. A tap opens the leaderboard.
class ZaphLeaderboardAllianceScoreViewModel : public ViewModelOf<EventLeaderboardInfo> {
 public:
  PropertyBinding<bool> HasLeaderboard;
  PropertyBinding<std::string> Points;
  PropertyBinding<RawImageBindingSetup> LeaderboardIcon;

  void OnShow() override;
  void OnHide() override;
  void OpenZaphRelatedEvent();
  DESCRIBED(ZaphLeaderboardAllianceScoreViewModel)
};

}  // namespace Quib
