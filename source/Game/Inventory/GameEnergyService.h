#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// What battles take and time gives back: how much the player has of each.
class GameEnergyService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void RequestUpdatedPlayerEnergy();

  // ---- Of an energy of the catalogue; 0 for one that doesn't refill itself
  int32_t GetEnergyAmount(const std::string& energyId) const;
  int64_t GetLastEnergyUpdateTime(const std::string& energyId) const;  // Unix milliseconds
  float GetEnergyRewardInterval(const std::string& energyId) const;    // milliseconds
  void AddListenerToEnergyUpdate(const std::string& energyId, const Engine::Callback<void()>& callback);
};

}  // namespace Quib
