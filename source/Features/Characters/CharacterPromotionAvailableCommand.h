#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

struct CharacterPromotionAvailableCommand : ChangeStateFromHomeScreenCommand {
  CharacterPromotionAvailableCommand()
      : ChangeStateFromHomeScreenCommand(UIStateConstants::PROMOTION_AVAILABLE_INFO_POPUP,
                                         EQueuePriority::UIState_CosmicStarPromotion) {}
};

}  // namespace Quib
