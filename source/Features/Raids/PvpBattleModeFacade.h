#pragma once

#include <memory>
#include "engine/core/Error.h"

namespace Quib {

class CrateDataInfo;
class MatchmakingEntry;

// Teams for raids, for revenges, and for the player's own crates.
class PvpBattleModeFacade : public Engine::Object {
 public:
  void StartDefendersSetup(const std::shared_ptr<CrateDataInfo>& /*crate*/) {
    Engine::NotBuilt("PvpBattleModeFacade::StartDefendersSetup");
  }
  void StartRaidMatchSetup(const std::shared_ptr<MatchmakingEntry>& /*entry*/) {
    Engine::NotBuilt("PvpBattleModeFacade::StartRaidMatchSetup");
  }
  void StartRevengeMatchSetup(const std::shared_ptr<MatchmakingEntry>& /*entry*/) {
    Engine::NotBuilt("PvpBattleModeFacade::StartRevengeMatchSetup");
  }
};

}  // namespace Quib
