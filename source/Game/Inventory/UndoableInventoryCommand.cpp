#include "source/Game/Inventory/UndoableInventoryCommand.h"

namespace Quib {

UndoableInventoryCommand::UndoableInventoryCommand(Engine::Ref<Quib::InventoryService> inventoryService, Drops items,
                                                   Engine::Callback<void()> rollbackCallback)
    : InventoryService(std::move(inventoryService)),
      _predictedItems(InventoryService->AddPredictedItems(items)),
      _items(std::move(items)),
      _rollbackCallback(std::move(rollbackCallback)) {}

void UndoableInventoryCommand::Undo() {
  InventoryService->RemovePredictedItems(_items);
  _rollbackCallback();
}

ConsumableInventoryCommand::ConsumableInventoryCommand(Engine::Ref<Quib::InventoryService> inventoryService,
                                                       const std::optional<GIQuantifiedGameItemReference>& cost,
                                                       Drops items, Engine::Callback<void()> rollbackCallback)
    : UndoableInventoryCommand(std::move(inventoryService), std::move(items), std::move(rollbackCallback)) {
  auto item = cost ? InventoryService->GetItemByItemId(cost->ItemId) : nullptr;
  if (!item) return;  // the player can't pay
  const int32_t before = item->Quantity;
  const int32_t left = InventoryService->ConsumeItem(cost->ItemId, cost->Amount);
  _paid = {cost->ItemId, before - left};
  _predictedItems[cost->ItemId] = left;
}

void ConsumableInventoryCommand::Undo() {
  if (_paid.Amount > 0) InventoryService->AddItem(_paid.ItemId, _paid.Amount);
  UndoableInventoryCommand::Undo();
}

}  // namespace Quib
