#include "source/Features/GiftGrab/GiftGrabRefreshQueueCommand.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

bool GiftGrabRefreshQueueCommand::CanExecute() {
  return BaseQueueCommand::CanExecute() && Locator().Resolve<QuibStateManager>()->CurrentState() != GameState::GiftGrab;
}

void GiftGrabRefreshQueueCommand::Execute() {
  Locator().Resolve<GiftGrabFacade>(true)->RequestEvaluateGiftGrab(false);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
