#include "source/Features/Gadgets/GadgetsInventoryFullQueueCommand.h"

#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

GadgetsInventoryFullQueueCommand::GadgetsInventoryFullQueueCommand(Engine::Ref<GadgetService> gadgetService,
                                                                   EQueuePriority priority)
    : ChangeStateFromHomeScreenCommand(GadgetsStates::GADGETS_INVENTORY_FULL_POPUP, priority),
      _gadgetService(std::move(gadgetService)) {}

bool GadgetsInventoryFullQueueCommand::IsValid() {
  return ChangeStateFromHomeScreenCommand::IsValid() && _gadgetService->CountSuperfluous() > 0;
}

bool GadgetsInventoryFullQueueCommand::CanExecute() {
  return ChangeStateFromHomeScreenCommand::CanExecute() && The<QuibStateManager>()->CurrentState() == GameState::Home;
}

}  // namespace Quib
