#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"

#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"

namespace Quib {

PlayerCharacterAttributeData::PlayerCharacterAttributeData(std::shared_ptr<PlayerItemCharacter> playerItem)
    : GICharacterAttributeData(playerItem->GetGameItem<GICharacter>()), PlayerItem(std::move(playerItem)) {}

int32_t PlayerCharacterAttributeData::Level() const { return PlayerItem->Level; }
int32_t PlayerCharacterAttributeData::Quality() const { return PlayerItem->Quality; }
int32_t PlayerCharacterAttributeData::Evolution() const { return PlayerItem->EvolutionLevel; }
int32_t PlayerCharacterAttributeData::ActivePromotionLevel() const { return PlayerItem->ActivatedPromotionLevel; }

}  // namespace Quib
