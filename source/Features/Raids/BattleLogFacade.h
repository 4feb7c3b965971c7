#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}

// The battles that the player has fought, and those fought against him.
class BattleLogFacade : public Engine::Object {
 public:
  std::string CurrentEndingBattleID;  // of the last battle whose end the server was told
  void LogBattle(const std::shared_ptr<Battle::BattleInstance>& /*endedBattle*/, bool /*sendAnalytics*/) {
    Engine::NotBuilt("BattleLogFacade::LogBattle");
  }

 protected:
  BattleLogFacade() = default;
};

}  // namespace Quib
