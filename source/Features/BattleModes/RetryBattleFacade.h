#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

// Offers the player, when the game starts, to go on with a battle that was broken off.
class RetryBattleFacade : public Engine::Object {
 public:
  // The start is over but for the home screen.
  void FinishPreloadStep(Engine::Callback<void()> /*initializeHome*/) {
    Engine::NotBuilt("RetryBattleFacade::FinishPreloadStep");
  }
  bool IsRetryingBattle() { Engine::NotBuilt("RetryBattleFacade::IsRetryingBattle"); }
};

}  // namespace Quib
