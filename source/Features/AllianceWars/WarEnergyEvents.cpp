#include "framework/Locator/ServiceFactory.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

// The energy of a war is of use until its present phase ends.
static const GameEnergyNotificationManager::Events _events([](GameEnergyNotificationManager::Ends& ends) {
  auto& locator = Glidan::ServiceFactory::Instance();
  const auto wars = locator.Resolve<AllianceWarsFacade>(true);
  if (!wars || !wars->GetCurrentEventData()) return;
  GameEnergyNotificationManager::AddEnd(ends, locator.Resolve<InventoryFacade>()->Token.WarEnergyId,
                                        wars->GetCurrentPhaseEndTimestamp());
});

// The player's energies are mostly known before the war is.
static const InitializeInventoryFacade::Step _listen(32, [] {
  const Engine::Ref<GameEnergyService> energies = Collaborator();
  const Engine::Ref<AllianceWarsFacade> wars = Collaborator();
  wars->OnPhaseChangedEvent.Add(
      Engine::Bind(&*energies, [energies](const auto&, EAllianceWarsPhase) { energies->UpdateNotifications(); }));
});

}  // namespace Quib
