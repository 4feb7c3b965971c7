#include "source/Features/Characters/CharacterXpPotionModel.h"

#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

int32_t CharacterXpPotionModel::XpValue() const { return GameItem->ExperiencePoints(); }
int32_t CharacterXpPotionModel::InventoryAmount() const {
  return std::max(0, The<InventoryFacade>()->GetItemQuantity(GameItem->Id()));
}

}  // namespace Quib
