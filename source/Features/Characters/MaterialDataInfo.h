#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GameItemFacade;
class GIBaseItem;
class InventoryFacade;

// The required amount of an item, and the amount that the player has.
class MaterialDataInfo : public Engine::Object {
 public:
  int32_t RequiredQuantity = 0;
  std::string MaterialId;                // "" if unknown
  std::shared_ptr<GIBaseItem> GameItem;  // null if unknown

  MaterialDataInfo(std::shared_ptr<GIBaseItem> gameItem, int32_t requiredQuantity,
                   Engine::Ref<InventoryFacade> inventoryFacade);
  MaterialDataInfo(const std::string& materialId, int32_t requiredQuantity,
                   Engine::Ref<InventoryFacade> inventoryFacade, const GameItemFacade& gameItemFacade);
  int32_t UserQuantity() const;
  bool HasEnough() const { return UserQuantity() >= RequiredQuantity; }

 private:
  Engine::Ref<InventoryFacade> _inventoryFacade;
};

}  // namespace Quib
