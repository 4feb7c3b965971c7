#pragma once

#include "source/Game/Inventory/IGadgetService.h"

namespace Quib {

// What the player's gadgets can do, and what he does with them.
class GadgetService : public IGadgetService {
 public:
  using IGadgetService::IGadgetService;
  int32_t InventoryLimit = 0;  // as many as he may hold
};

}  // namespace Quib
