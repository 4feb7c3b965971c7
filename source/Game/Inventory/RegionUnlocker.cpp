#include "source/Game/Inventory/RegionUnlocker.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"

namespace Quib {

using Morvent::MessageRouter;
using Preferences = PlayerPrefsPersistenceService;
using Ids = std::vector<std::string>;

static constexpr EPersistentDataKey _pendingKey = EPersistentDataKey::PendingRegionUnlockAnimations;

static bool Contains(const Ids& ids, const std::string& id) { return std::ranges::find(ids, id) != ids.end(); }

RegionUnlocker::RegionUnlocker(const InventoryFacade& inventoryFacade)
    : _pendingUnlockAnimations(Preferences::GetObject<Ids>(_pendingKey)) {
  for (const auto& region : inventoryFacade.GetItemsByType(EPlayerItemType::Region)) {
    if (IsPendingUnlockAnimation(region->ItemId)) {
      UnlockNewRegion(*region);
    } else {
      _unlockedRegionIds.push_back(region->ItemId);
    }
  }
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&RegionUnlocker::HandleItems>(this));
}

void RegionUnlocker::HandleItems(const InventoryItemsMessage& message) {
  for (const auto& item : message.Items) {
    if (item->Type == EPlayerItemType::Region && !IsRegionUnlocked(item->ItemId)) UnlockNewRegion(*item);
  }
}

void RegionUnlocker::UnlockNewRegion(const PlayerItem& region) {
  _unlockedRegionIds.push_back(region.ItemId);
  if (!IsPendingUnlockAnimation(region.ItemId)) {
    _pendingUnlockAnimations.push_back(region.ItemId);
    SavePendingUnlockAnimations();
  }
  MessageRouter::RaiseMessage(EnqueuedRegionUnlockCommand{region.ItemId});
}

bool RegionUnlocker::IsRegionUnlocked(const std::string& regionId) const {
  return Contains(_unlockedRegionIds, regionId);
}
bool RegionUnlocker::IsPendingUnlockAnimation(const std::string& regionId) const {
  return Contains(_pendingUnlockAnimations, regionId);
}
void RegionUnlocker::RemovePendingUnlockAnimation(const std::string& regionId) {
  if (std::erase(_pendingUnlockAnimations, regionId) > 0) SavePendingUnlockAnimations();
}
void RegionUnlocker::SavePendingUnlockAnimations() const {
  Preferences::SetObject(_pendingKey, _pendingUnlockAnimations);
}

}  // namespace Quib
