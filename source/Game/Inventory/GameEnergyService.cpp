#include "source/Game/Inventory/GameEnergyService.h"

#include "engine/core/Error.h"

namespace Quib {

void GameEnergyService::RequestUpdatedPlayerEnergy() {
  Engine::NotBuilt("GameEnergyService::RequestUpdatedPlayerEnergy");
}

int32_t GameEnergyService::GetEnergyAmount(const std::string&) const {
  Engine::NotBuilt("GameEnergyService::GetEnergyAmount");
}
int64_t GameEnergyService::GetLastEnergyUpdateTime(const std::string&) const {
  Engine::NotBuilt("GameEnergyService::GetLastEnergyUpdateTime");
}
float GameEnergyService::GetEnergyRewardInterval(const std::string&) const {
  Engine::NotBuilt("GameEnergyService::GetEnergyRewardInterval");
}
void GameEnergyService::AddListenerToEnergyUpdate(const std::string&, const Engine::Callback<void()>&) {
  Engine::NotBuilt("GameEnergyService::AddListenerToEnergyUpdate");
}

}  // namespace Quib
