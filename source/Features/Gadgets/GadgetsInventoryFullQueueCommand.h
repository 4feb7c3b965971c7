#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class GadgetService;

// Asks the player to part with some of his gadgets, as long as he holds too many.
class GadgetsInventoryFullQueueCommand : public ChangeStateFromHomeScreenCommand {
 public:
  GadgetsInventoryFullQueueCommand(Engine::Ref<GadgetService> gadgetService, EQueuePriority priority);
  bool IsValid() override;
  bool CanExecute() override;

 private:
  Engine::Ref<GadgetService> _gadgetService;
};

}  // namespace Quib
