#pragma once

namespace Quib {

struct TeamSelectionAnalytics {
  static void TrackScreen();  // called when the player leaves the screen
};

}  // namespace Quib
