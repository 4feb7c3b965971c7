#pragma once

#include <memory>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
struct BattleAchievementFeedbackContext;

// What the player has achieved in the last battle.
class BattleAchievementsFacade : public Engine::Object {
 public:
  BattleAchievementsFacade();
  // In the order of their completion. Each is shown that many seconds after the one before.
  std::vector<std::shared_ptr<BattleAchievementFeedbackContext>> GetBattleAchievementsContexts(
      bool isVictory, float animationDeltaDelay, float initialDelay) const;

 private:
  std::shared_ptr<Battle::BattleInstance> _lastBattleInstance;
};

}  // namespace Quib
