#include "source/Game/Inventory/GameEnergyService.h"

#include "engine/core/Error.h"

namespace Quib {

void GameEnergyService::RequestUpdatedPlayerEnergy() {
  Engine::NotBuilt("GameEnergyService::RequestUpdatedPlayerEnergy");
}

}  // namespace Quib
