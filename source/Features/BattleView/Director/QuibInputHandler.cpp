#include "source/Features/BattleView/Director/QuibInputHandler.h"

namespace Quib {

void QuibInputHandler::WaitForInput(const Battle::WaitForInputVadovFlowEvent&) {
  Engine::NotBuilt("QuibInputHandler::WaitForInput");
}
EAutoPlayBehavior QuibInputHandler::GetAutoPlayBehavior() const {
  Engine::NotBuilt("QuibInputHandler::GetAutoPlayBehavior");
}

}  // namespace Quib
