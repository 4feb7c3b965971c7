#pragma once

#include "source/Common/Bindings/Lists/Unused/IndexCenteredPooledScrollableBinding.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardItemViewModel.h"

namespace Quib {

// A ranking that creates only the rows in view.
class LeaderboardScrollableBinding
    : public IndexCenteredPooledScrollableBinding<LeaderboardItemViewModel, LeaderboardCompetitorInfo> {
  DESCRIBED(LeaderboardScrollableBinding)
};

}  // namespace Quib
