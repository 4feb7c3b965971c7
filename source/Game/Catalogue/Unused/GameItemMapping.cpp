#include "source/Game/Catalogue/Unused/GameItemMapping.h"

namespace Quib {

DESCRIBE(GameItemMapping, Engine::DataAsset, ItemName, ItemId);
DESCRIBE(BuildingItemMapping, GameItemMapping);

}  // namespace Quib
