#include "source/Features/GiftGrab/GiftGrabRefreshQueueCommand.h"

#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

bool GiftGrabRefreshQueueCommand::CanExecute() {
  return BaseQueueCommand::CanExecute() && The<QuibStateManager>()->CurrentState() != GameState::GiftGrab;
}

void GiftGrabRefreshQueueCommand::Execute() {
  The<GiftGrabFacade>()->RequestEvaluateGiftGrab(false);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
