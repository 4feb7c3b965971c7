#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class PlayerItem;

// Message: the changes of the player's inventory, or all of it after a reload.
struct InventoryItemsMessage {
  bool InventoryReloaded = false;
  std::vector<std::shared_ptr<PlayerItem>> Items;
  std::vector<std::string> RemovedItemIds;  // PlayerItemIds, not those of the catalogue
};

}  // namespace Quib
