#pragma once

#include "engine/ui/ScrollView.h"

namespace Quib {

// Scrolls a strip of reward cards to the player's own reward each time the strip shows.
class LeaderboardRewardCentralizerComponent : public Engine::UiComponent {
 public:
  void HandleEnable() override;

 private:
  Engine::Routine ShowOwnCard();
  DESCRIBED(LeaderboardRewardCentralizerComponent)
};

}  // namespace Quib
