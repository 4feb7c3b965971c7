#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class PlayerItem;

// Message: what has changed in the player's inventory, or all of it when it was loaded anew.
struct InventoryItemsMessage {
  bool InventoryReloaded = false;
  std::vector<std::shared_ptr<PlayerItem>> Items;
  std::vector<std::string> RemovedItemIds;  // of the players' records
};

}  // namespace Quib
