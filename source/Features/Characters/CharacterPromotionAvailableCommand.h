#pragma once

#include "source/Features/ResourceSearch/ResourceSearchStates.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

struct CharacterPromotionAvailableCommand : ChangeStateFromHomeScreenCommand {
  CharacterPromotionAvailableCommand()
      : ChangeStateFromHomeScreenCommand(ResourceSearchStates::PROMOTION_AVAILABLE_INFO_POPUP,
                                         EQueuePriority::UIState_CosmicStarPromotion) {}
};

}  // namespace Quib
