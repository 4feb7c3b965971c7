#include "source/Features/Gacha/Unused/GachaSetups.h"

namespace Quib {

DESCRIBE(ItemImpl, void, Id, Description, WedgeId);
DESCRIBE(GachaSetup, Engine::DataAsset, Items, Gachas);
DESCRIBE(GachaCharacter, void, Name, RegionId, CharacterId);
DESCRIBE(GachaCharactersSetup, Engine::DataAsset, GachaRegionCharacters, DefaultCharacterId);
DESCRIBE(GachaCharacterAnimation, void, Name, CharacterId, Animation, PropTemplatePath);
DESCRIBE(GachaRegion, void, Id, Name, RegionId, RegionName, ImageUrl, Wedges);
DESCRIBE(WedgeMocking, void, WedgeId, Weight, Value);

}  // namespace Quib
