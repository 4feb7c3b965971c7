#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/Collaborator.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

// The war's energy is of use until the present phase ends. If it is full only later, no notification tells of it.
static const GameEnergyNotificationManager::Events _events([](GameEnergyNotificationManager::Ends& ends) {
  const auto wars = The<AllianceWarsFacade>();
  if (!wars || !wars->GetCurrentEventData()) return;
  GameEnergyNotificationManager::AddEnd(ends, The<InventoryFacade>()->Token.WarEnergyId,
                                        wars->GetCurrentPhaseEndTimestamp());
});

// The notifications are planned anew with each phase: when the energies were loaded, the war was not known yet.
static const InitializeInventoryFacade::Step _listen(32, [] {
  const Engine::Ref<GameEnergyService> energies = Collaborator();
  const Engine::Ref<AllianceWarsFacade> wars = Collaborator();
  wars->OnPhaseChangedEvent.Add(
      Engine::Bind(&*energies, [energies](const auto&, EAllianceWarsPhase) { energies->UpdateNotifications(); }));
});

}  // namespace Quib
