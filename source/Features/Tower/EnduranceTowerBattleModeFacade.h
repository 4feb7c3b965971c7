#pragma once

#include <memory>
#include "engine/core/Error.h"

namespace Quib {

class EnduranceTowerStageInfo;

// The battle for a stage of an endurance tower.
class EnduranceTowerBattleModeFacade : public Engine::Object {
 public:
  void SelectEnduranceTowerStage(const std::shared_ptr<EnduranceTowerStageInfo>& /*stage*/) {
    Engine::NotBuilt("EnduranceTowerBattleModeFacade::SelectEnduranceTowerStage");
  }
  void ReplayLastEnduranceTowerStage() {
    Engine::NotBuilt("EnduranceTowerBattleModeFacade::ReplayLastEnduranceTowerStage");
  }
};

}  // namespace Quib
