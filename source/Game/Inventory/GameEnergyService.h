#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// What battles take and time gives back: how much the player has of each.
class GameEnergyService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void RequestUpdatedPlayerEnergy();
};

}  // namespace Quib
