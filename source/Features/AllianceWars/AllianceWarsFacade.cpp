#include "source/Features/AllianceWars/AllianceWarsFacade.h"

#include "engine/core/Error.h"

namespace Quib {

std::shared_ptr<AllianceWarsEventData> AllianceWarsFacade::GetCurrentEventData() const {
  Engine::NotBuilt("AllianceWarsFacade::GetCurrentEventData");
}

}  // namespace Quib
