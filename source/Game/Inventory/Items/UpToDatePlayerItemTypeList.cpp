#include "source/Game/Inventory/Items/UpToDatePlayerItemTypeList.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

void InventoryWatch::SetEnabled(bool enabled) {
  if (enabled == _enabled) return;
  _enabled = enabled;
  const auto listener = Engine::Bind<&InventoryWatch::UpdateList>(this);
  if (enabled) {
    Morvent::MessageRouter::AddListener<InventoryItemsMessage>(listener);
  } else {
    Morvent::MessageRouter::RemoveListener<InventoryItemsMessage>(listener);
  }
}

}  // namespace Quib
