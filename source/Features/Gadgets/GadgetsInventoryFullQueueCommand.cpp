#include "source/Features/Gadgets/GadgetsInventoryFullQueueCommand.h"

#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

GadgetsInventoryFullQueueCommand::GadgetsInventoryFullQueueCommand(Engine::Ref<GadgetService> gadgetService,
                                                                   EQueuePriority priority)
    : ChangeStateFromHomeScreenCommand(GadgetsStates::GADGETS_INVENTORY_FULL_POPUP, priority),
      _gadgetService(std::move(gadgetService)) {}

bool GadgetsInventoryFullQueueCommand::IsValid() {
  const auto& gadgets = The<InventoryFacade>()->GetItemsByType(EPlayerItemType::Gadget);
  return ChangeStateFromHomeScreenCommand::IsValid() && int32_t(gadgets.size()) > _gadgetService->InventoryLimit;
}

bool GadgetsInventoryFullQueueCommand::CanExecute() {
  return ChangeStateFromHomeScreenCommand::CanExecute() && The<QuibStateManager>()->CurrentState() == GameState::Home;
}

}  // namespace Quib
