#include "source/Battle/Behaviors/VadovAIBehaviorController.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void VadovAIBehaviorController::ProcessAIBehavior(VadovCharacter& character) {
  Engine::NotBuilt("VadovAIBehaviorController::ProcessAIBehavior");
}

}  // namespace Quib::Battle
