#pragma once

#include <memory>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class EndMatchSystem;
struct BattleAchievementFeedbackContext;

// The player's achievements in the last battle.
class BattleAchievementsFacade : public Engine::Object {
 public:
  explicit BattleAchievementsFacade(Engine::Ref<EndMatchSystem> endMatchSystem)
      : _endMatchSystem(std::move(endMatchSystem)) {}
  // In the order in which they were reached. The delay of each is `animationDeltaDelay` seconds longer than the one
  // before.
  std::vector<std::shared_ptr<BattleAchievementFeedbackContext>> GetBattleAchievementsContexts(
      bool isVictory, float animationDeltaDelay, float initialDelay) const;

 private:
  Engine::Ref<EndMatchSystem> _endMatchSystem;  // knows the battle
};

}  // namespace Quib
