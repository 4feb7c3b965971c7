#include "framework/Locator/ServiceFactory.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Inventory/GameEnergyNotificationManager.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

// The energy of a war is of use until its present phase ends.
static const GameEnergyNotificationManager::Events _events([](GameEnergyNotificationManager::Ends& ends) {
  auto& locator = Glidan::ServiceFactory::Instance();
  const auto wars = locator.Resolve<AllianceWarsFacade>(true);
  if (!wars || !wars->GetCurrentEventData()) return;
  GameEnergyNotificationManager::AddEnd(ends, locator.Resolve<InventoryFacade>()->Token.WarEnergyId,
                                        wars->GetCurrentPhaseEndTimestamp());
});

}  // namespace Quib
