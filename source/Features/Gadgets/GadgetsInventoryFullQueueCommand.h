#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class GadgetService;

// Asks the player to recycle gadgets. Valid as long as there are more than the inventory may hold.
class GadgetsInventoryFullQueueCommand : public ChangeStateFromHomeScreenCommand {
 public:
  GadgetsInventoryFullQueueCommand(Engine::Ref<GadgetService> gadgetService, EQueuePriority priority);
  bool IsValid() override;
  bool CanExecute() override;

 private:
  Engine::Ref<GadgetService> _gadgetService;
};

}  // namespace Quib
