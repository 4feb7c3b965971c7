#pragma once

#include "source/Features/Characters/CharactersStates.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

struct CharacterPromotionAvailableCommand : ChangeStateFromHomeScreenCommand {
  CharacterPromotionAvailableCommand()
      : ChangeStateFromHomeScreenCommand(CharactersStates::PROMOTION_AVAILABLE_INFO_POPUP,
                                         EQueuePriority::UIState_CosmicStarPromotion) {}
};

}  // namespace Quib
