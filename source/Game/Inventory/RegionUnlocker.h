#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class InventoryFacade;
class PlayerItem;
struct InventoryItemsMessage;

// Knows which regions the player has, and which unlockings are still to be shown. The latter are stored on the device.
class RegionUnlocker : public Engine::Object {
 public:
  explicit RegionUnlocker(const InventoryFacade& inventoryFacade);

  bool IsRegionUnlocked(const std::string& regionId) const;
  bool IsPendingUnlockAnimation(const std::string& regionId) const;
  void RemovePendingUnlockAnimation(const std::string& regionId);

 private:
  void HandleItems(const InventoryItemsMessage& message);
  void UnlockNewRegion(const PlayerItem& region);
  void SavePendingUnlockAnimations() const;

  std::vector<std::string> _unlockedRegionIds, _pendingUnlockAnimations;
};

}  // namespace Quib
