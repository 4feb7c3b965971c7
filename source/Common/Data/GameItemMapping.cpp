/*
 * Describes two asset types, the second derived from the first without further fields.
 */
#include "source/Common/Data/GameItemMapping.h"

namespace Quib {

DESCRIBE(GameItemMapping, Engine::DataAsset, ItemName, ItemId);
DESCRIBE(BuildingItemMapping, GameItemMapping);

}  // namespace Quib
