#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The war's energy is only useful until the current phase ends. If it becomes full later, there is no notification.
static const GameEnergyNotificationManager::Events _events([](GameEnergyNotificationManager::Ends& ends) {
  const auto wars = The<AllianceWarsFacade>();
  if (!wars || !wars->GetCurrentEventData()) return;
  GameEnergyNotificationManager::AddEnd(ends, The<InventoryFacade>()->Token.WarEnergyId,
                                        wars->GetCurrentPhaseEndTimestamp());
});

// Reschedules the notifications with each phase, because the war wasn't known yet when the energies were loaded.
static const InitializeInventoryFacade::Step _listen(32, [] {
  const Engine::Ref<GameEnergyService> energies = ServiceLookup();
  const Engine::Ref<AllianceWarsFacade> wars = ServiceLookup();
  wars->OnPhaseChangedEvent.Add(
      Engine::Bind(&*energies, [energies](const auto&, EAllianceWarsPhase) { energies->UpdateNotifications(); }));
});

}  // namespace Quib
