#include "source/Core/QuibPlatform/Facade/AllianceWarsFacade.h"

#include "engine/core/Error.h"

namespace Quib {

std::shared_ptr<AllianceWarsEventData> AllianceWarsFacade::GetCurrentEventData() const {
  Engine::NotBuilt("AllianceWarsFacade::GetCurrentEventData");
}

}  // namespace Quib
