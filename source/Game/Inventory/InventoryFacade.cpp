#include "source/Game/Inventory/InventoryFacade.h"

#include "engine/core/Error.h"

namespace Quib {

int32_t InventoryFacade::GetItemQuantity(const std::string&) const {
  Engine::NotBuilt("InventoryFacade::GetItemQuantity");
}

}  // namespace Quib
