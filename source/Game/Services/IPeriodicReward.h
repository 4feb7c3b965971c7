#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// A reward that the player may claim again and again, after a while.
class IPeriodicReward : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
};

}  // namespace Quib
