#include "source/Game/Inventory/GameEnergyNotificationManager.h"

#include <algorithm>
#include <set>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GILocalNotification.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/NotificationManager.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;

std::vector<void (*)(GameEnergyNotificationManager::Ends&)>& GameEnergyNotificationManager::All() {
  static std::vector<void (*)(Ends&)> all;
  return all;
}

void GameEnergyNotificationManager::AddEnd(Ends& ends, const std::string& energyId, int64_t end) {
  int64_t& last = ends[energyId];
  last = std::max(last, end);
}

static std::string EnergyOf(const GILocalNotification& notification) {  // "" if it isn't about an energy
  if (notification.NotificationConfigList().empty()) return "";
  if (notification.Category() == ELocalNotificationCategory::GameEnergy) return notification.GameEnergyId();
  if (notification.Category() != ELocalNotificationCategory::AllianceWarsGameEnergy) return "";
  const auto inventory = Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>(true);
  return inventory ? inventory->Token.WarEnergyId : "";
}

void GameEnergyNotificationManager::Update(const GameEnergyService& energies) {
  auto& locator = Glidan::ServiceFactory::Instance();
  const auto device = locator.Resolve<NotificationManager>();
  const auto catalogue = locator.Resolve<GameItemFacade>();
  const auto scheduledBefore =
      Preferences::GetObject<std::vector<int32_t>>(EPersistentDataKey::ScheduledGameEnergyNotifications);
  for (int32_t id : scheduledBefore) device->CancelCustomNotification(id);

  Ends ends;
  if (device->EnableNotification() || !device->HasNotificationData()) {  // never set: the player hasn't refused
    for (auto addEnds : All()) addEnds(ends);
  }
  std::vector<int32_t> scheduled;
  std::set<std::string> done;  // only the first notification for each energy is scheduled
  for (const auto& notification : catalogue->GetGameItemsByType<GILocalNotification>()) {
    const std::string energyId = EnergyOf(*notification);
    const auto end = ends.find(energyId);
    const auto full = energies.GetFillTimestamp(energyId);
    const auto energy = catalogue->GetGameItemById<GIGameEnergy>(energyId);
    if (end == ends.end() || !full || *full >= end->second || !energy || !done.insert(energyId).second) continue;
    device->ScheduleCustomNotificationWithTimestamp(energy->HashId(), *notification, energy->Name(), *full);
    scheduled.push_back(energy->HashId());
  }
  if (scheduled != scheduledBefore) {
    Preferences::SetObject(EPersistentDataKey::ScheduledGameEnergyNotifications, scheduled);
  }
}

}  // namespace Quib
