#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Triggers the publisher's message for players who have just put a crate into a bank, if there is one.
static const InitializeInventoryFacade::Step _crateAssigned(3, [] {
  auto inventory = The<InventoryFacade>();
  Morvent::MessageRouter::AddListener<AssignCrateMessage>(
      Engine::Bind(&*inventory, [](const AssignCrateMessage& message) {
        if (!message.Assigned || message.CratePlayerItem->IsTutorialItem) return;
        InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::CrateAssigned);
      }));
});

}  // namespace Quib
