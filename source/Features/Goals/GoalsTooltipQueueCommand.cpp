#include "source/Features/Goals/GoalsTooltipQueueCommand.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

GoalsTooltipQueueCommand::GoalsTooltipQueueCommand(Item item, EQueuePriority priority,
                                                   Engine::Callback<bool(const Item&)> checkQueuedItemFunc)
    : BaseQueueCommand(priority, false, false),
      _item(std::move(item)),
      _checkQueuedItemFunc(std::move(checkQueuedItemFunc)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
}

void GoalsTooltipQueueCommand::Execute() {
  Morvent::MessageRouter::RaiseMessage(TooltipItemMessage{_item});
  BaseQueueCommand::Execute();
}

}  // namespace Quib
