#pragma once

#include <memory>
#include <string>

#include "engine/core/Object.h"

namespace Quib {

class GameItemFacade;
class GIBaseItem;
class InventoryFacade;

// How much of an item something takes, beside what the player has of it.
class MaterialDataInfo : public Engine::Object {
 public:
  int32_t RequiredQuantity = 0;
  std::string MaterialId;                // "": unknown
  std::shared_ptr<GIBaseItem> GameItem;  // none: unknown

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
