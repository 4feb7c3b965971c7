#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The crates that others have stolen from the player, and his revenge.
class IRevengeService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  virtual void RequestCratesList() = 0;  // asks the server for either anew
  virtual void GetRevengeList() = 0;
};

}  // namespace Quib
