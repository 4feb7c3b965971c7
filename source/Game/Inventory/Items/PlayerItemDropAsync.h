#pragma once

#include "engine/core/Callback.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

namespace Client {
struct TRequestItemDrop;
}
class InventoryService;
class PlayerItem;

// A gadget that the player is given. Its properties are known only once it is in the inventory, which may be later.
class PlayerItemDropAsync : public GIItemDropEntity {
 public:
  using Callback = Engine::Callback<void(const std::shared_ptr<PlayerItem>&)>;

  std::string PlayerItemId;
  bool IsReady = false;  // the gadget is in the inventory

  PlayerItemDropAsync(std::string playerItemId, std::string itemId, int32_t quantity,
                      Engine::Ref<InventoryService> inventoryService);
  std::shared_ptr<PlayerItem> GetPlayerItem() const;  // null until it is in the inventory
  void GetPlayerItemAsync(const Callback& callback);  // called once; immediately if the player has the item already

  // Adds an entry to `itemDrops` for each drop in a response of the server.
  static void ParseRequestDrops(const std::vector<Client::TRequestItemDrop>& requestItemDrops, List& itemDrops);

 private:
  void OnRequestDropProcessFinished();

  Engine::Ref<InventoryService> _inventoryService;
  std::vector<Callback> _onRequestDropIsReady;
};

// What the player gets in place of a promotion that the player already had.
struct DuplicatedPromotionDrop : GIItemDropEntity {
  using GIItemDropEntity::GIItemDropEntity;
};

}  // namespace Quib
