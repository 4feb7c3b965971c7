#pragma once

#include "source/Battle/BattleInstance.h"

namespace Quib {

// Foretells the next turns to the interface: from what has been seen, since the rules are some turns ahead of it.
class TurnOrderManager : public Engine::Object {
 public:
  explicit TurnOrderManager(std::shared_ptr<Battle::BattleInstance> battleInstance)
      : _battleInstance(std::move(battleInstance)) {}
  void HandleEvent(const Battle::BaseVadovFlowEvent& flowEvent);  // each that the view has been handed

 private:
  std::shared_ptr<Battle::BattleInstance> _battleInstance;
};

}  // namespace Quib
