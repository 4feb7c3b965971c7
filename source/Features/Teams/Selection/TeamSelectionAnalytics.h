#pragma once

namespace Quib {

struct TeamSelectionAnalytics {
  static void TrackScreen();  // the player leaves the choice of a team
};

}  // namespace Quib
