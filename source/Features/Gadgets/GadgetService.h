#pragma once

#include "source/Battle/BattleInstanceData.h"
#include "source/Game/Inventory/IGadgetService.h"

namespace Quib {

// What the player's gadgets can do, and what he does with them.
class GadgetService : public IGadgetService {
 public:
  using IGadgetService::IGadgetService;
  int32_t InventoryLimit = 0;  // as many as he may hold

  // What a character gains by all that he wears, out of a file that tells of a battle. What is no number is skipped.
  static Battle::StatBoosts ParseGadgetsTotalBoostsFrom(const Engine::Any& characterJson);
};

}  // namespace Quib
