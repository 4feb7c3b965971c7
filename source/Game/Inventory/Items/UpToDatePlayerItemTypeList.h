#pragma once

#include "engine/core/Callback.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

// Listens to all changes of the player's inventory while it is enabled.
class InventoryWatch : public Engine::Object {
 public:
  void SetEnabled(bool enabled);

 protected:
  InventoryWatch() = default;
  InventoryWatch(const InventoryWatch&) = delete;

 private:
  virtual void UpdateList(const InventoryItemsMessage& message) = 0;

  bool _enabled = false;
};

// All items of one class that the player has. Follows the inventory, and calls back when the list has changed, but
// not when only the values of an item have.
//   UpToDatePlayerItemTypeList<PlayerItemStore> _stores(
//       inventory.GetItemsByType<PlayerItemStore>(EPlayerItemType::Store),
//       Engine::Bind<&ShopFacade::UpdateStoreContext>(this), true);
template <class T>
class UpToDatePlayerItemTypeList : public std::vector<std::shared_ptr<T>>, public InventoryWatch {
 public:
  UpToDatePlayerItemTypeList(std::vector<std::shared_ptr<T>> list, Engine::Callback<void()> onUpdatedCallback,
                             bool enabled)
      : std::vector<std::shared_ptr<T>>(std::move(list)), _onUpdatedCallback(std::move(onUpdatedCallback)) {
    SetEnabled(enabled);
  }

 private:
  void UpdateList(const InventoryItemsMessage& message) override {
    bool hasChanged =
        std::erase_if(*this, [&](const std::shared_ptr<T>& item) {
          return std::ranges::find(message.RemovedItemIds, item->PlayerItemId) != message.RemovedItemIds.end();
        }) > 0;
    for (const auto& item : message.Items) {
      auto typed = std::dynamic_pointer_cast<T>(item);
      if (!typed) continue;
      auto known = std::ranges::find(*this, typed->PlayerItemId, &T::PlayerItemId);
      if (known != this->end() && *known == typed) continue;
      hasChanged = true;
      if (known == this->end()) {
        this->push_back(std::move(typed));
      } else {
        *known = std::move(typed);  // replaced, as the item now is of another class
      }
    }
    if (hasChanged) _onUpdatedCallback();
  }

  Engine::Callback<void()> _onUpdatedCallback;
};

}  // namespace Quib
