#pragma once

#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/UndoableCommandInvoker.h"

namespace Quib {

// Gives items to the player before the server has confirmed them.
class UndoableInventoryCommand : public IUndoableCommand {
 public:
  using Drops = InventoryService::Drops;

  UndoableInventoryCommand(Engine::Ref<InventoryService> inventoryService, Drops items,
                           Engine::Callback<void()> rollbackCallback = {});
  // The new amount of each item.
  const InventoryService::Quantities& GetPredictedItems() const { return _predictedItems; }
  void Undo() override;

 protected:
  Engine::Ref<Quib::InventoryService> InventoryService;
  Quib::InventoryService::Quantities _predictedItems;

 private:
  Drops _items;
  Engine::Callback<void()> _rollbackCallback;
};

// Also takes the price, and returns it if the command is undone.
class ConsumableInventoryCommand : public UndoableInventoryCommand {
 public:
  ConsumableInventoryCommand(Engine::Ref<Quib::InventoryService> inventoryService,
                             const std::optional<GIQuantifiedGameItemReference>& cost, Drops items,
                             Engine::Callback<void()> rollbackCallback = {});
  void Undo() override;

 private:
  GIQuantifiedGameItemReference _paid;  // less than the price if the player had less
};

}  // namespace Quib
