#pragma once

#include <memory>
#include <vector>
#include "engine/core/Error.h"

namespace Quib {

struct BattleAchievementFeedbackContext;

// What the player has achieved in the last battle.
class BattleAchievementsFacade : public Engine::Object {
 public:
  // Each is shown that many seconds after the one before.
  std::vector<std::shared_ptr<BattleAchievementFeedbackContext>> GetBattleAchievementsContexts(
      bool /*isVictory*/, float /*animationDeltaDelay*/, float /*initialDelay*/) {
    Engine::NotBuilt("BattleAchievementsFacade::GetBattleAchievementsContexts");
  }
};

}  // namespace Quib
