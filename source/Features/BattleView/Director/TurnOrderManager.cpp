#include "source/Features/BattleView/Director/TurnOrderManager.h"

namespace Quib {

void TurnOrderManager::HandleEvent(const Battle::BaseVadovFlowEvent&) {
  Engine::NotBuilt("TurnOrderManager::HandleEvent");
}

}  // namespace Quib
