#pragma once

#include <memory>
#include "engine/core/Error.h"

namespace Quib {

class ZaphEventStageInfo;

// The battle for a stage of a Zaph event.
class ZaphBattleModeFacade : public Engine::Object {
 public:
  void StartMatchSetup(const std::shared_ptr<ZaphEventStageInfo>& /*stage*/) {
    Engine::NotBuilt("ZaphBattleModeFacade::StartMatchSetup");
  }
  // That is being fought for; none: none.
  std::shared_ptr<ZaphEventStageInfo> GetStageData() { Engine::NotBuilt("ZaphBattleModeFacade::GetStageData"); }
};

}  // namespace Quib
