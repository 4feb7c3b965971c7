#pragma once

#include "engine/ui/ScrollView.h"

namespace Quib {

// On a strip of reward cards: each time it shows, it stands where the player finds his own.
class LeaderboardRewardCentralizerComponent : public Engine::UiComponent {
 public:
  void HandleEnable() override;

 private:
  Engine::Routine ShowOwnCard();
  DESCRIBED(LeaderboardRewardCentralizerComponent)
};

}  // namespace Quib
