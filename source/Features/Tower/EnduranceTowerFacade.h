#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

class EnduranceTowerEventInfo;
class EnduranceTowerState;

// The events of the endurance tower.
class EnduranceTowerFacade : public Engine::Object {
 public:
  using Event = std::shared_ptr<EnduranceTowerEventInfo>;  // null: there is none
  Event GetEnduranceTowerEvent(const std::string& /*eventId*/) {
    Engine::NotBuilt("EnduranceTowerFacade::GetEnduranceTowerEvent");
  }
  Event GetMainEnduranceTowerEvent() { Engine::NotBuilt("EnduranceTowerFacade::GetMainEnduranceTowerEvent"); }
  Event GetCurrentEventInfo() const {  // that the player has chosen
    Engine::NotBuilt("EnduranceTowerFacade::GetCurrentEventInfo");
  }
  std::shared_ptr<EnduranceTowerState> GetCurrentEventState() const {  // null: the player has chosen none
    Engine::NotBuilt("EnduranceTowerFacade::GetCurrentEventState");
  }

 protected:
  EnduranceTowerFacade() = default;
};

}  // namespace Quib
