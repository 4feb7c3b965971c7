#include "source/Features/Characters/MaterialDataInfo.h"

#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

MaterialDataInfo::MaterialDataInfo(std::shared_ptr<GIBaseItem> gameItem, int32_t requiredQuantity,
                                   Engine::Ref<InventoryFacade> inventoryFacade)
    : RequiredQuantity(requiredQuantity),
      MaterialId(gameItem ? gameItem->Id() : ""),
      GameItem(std::move(gameItem)),
      _inventoryFacade(std::move(inventoryFacade)) {}
MaterialDataInfo::MaterialDataInfo(const std::string& materialId, int32_t requiredQuantity,
                                   Engine::Ref<InventoryFacade> inventoryFacade, const GameItemFacade& gameItemFacade)
    : MaterialDataInfo(gameItemFacade.GetGameItemById(materialId), requiredQuantity, std::move(inventoryFacade)) {}

int32_t MaterialDataInfo::UserQuantity() const { return _inventoryFacade->GetItemQuantity(MaterialId); }

}  // namespace Quib
