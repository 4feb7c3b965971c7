#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

class EnduranceTowerEventInfo;
class EnduranceTowerState;
class GICharacterAttributeData;

// The events of the endurance tower.
class EnduranceTowerFacade : public Engine::Object {
 public:
  using Event = std::shared_ptr<EnduranceTowerEventInfo>;  // null: there is none
  Event GetEnduranceTowerEvent(const std::string& /*eventId*/) {
    Engine::NotBuilt("EnduranceTowerFacade::GetEnduranceTowerEvent");
  }
  Engine::Event<> OnEnduranceTowerCacheEvaluationUpdated;  // others may be open now
  virtual std::vector<Event> GetSortedActiveEventInfos() {   // none are known yet: asks the server
    Engine::NotBuilt("EnduranceTowerFacade::GetSortedActiveEventInfos");
  }
  Event GetMainEnduranceTowerEvent() { Engine::NotBuilt("EnduranceTowerFacade::GetMainEnduranceTowerEvent"); }
  Event GetCurrentEventInfo() const {  // that the player has chosen
    Engine::NotBuilt("EnduranceTowerFacade::GetCurrentEventInfo");
  }
  std::shared_ptr<EnduranceTowerState> GetCurrentEventState() const {  // null: the player has chosen none
    Engine::NotBuilt("EnduranceTowerFacade::GetCurrentEventState");
  }
  struct HealthBarState {
    float MaxHp = 0;
    int32_t CurrentPercentageHp = 100;
    bool IsAlive = true;
  };
  HealthBarState GetHealthBarState(bool /*isDefender*/, const GICharacterAttributeData& /*character*/) const {
    Engine::NotBuilt("EnduranceTowerFacade::GetHealthBarState");
  }

 protected:
  EnduranceTowerFacade() = default;
};

}  // namespace Quib
