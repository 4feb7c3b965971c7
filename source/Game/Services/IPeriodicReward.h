#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// What the player may claim once a while.
class IPeriodicReward : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
};

}  // namespace Quib
