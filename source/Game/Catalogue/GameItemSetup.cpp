/*
 * Describes the fields of the icon setup records and their shared asset; the second argument of
 * DESCRIBE is the base, or void without one.
 */
#include "source/Game/Catalogue/GameItemSetup.h"

namespace Quib {

DESCRIBE(MeshMaterialInfo, void, Mesh, Material, Texture);
DESCRIBE(ItemIconSetup, void, Id, Icon, SmallIcon, SpecialIcon);
DESCRIBE(RegionIconSetup, ItemIconSetup, RegionColor, IconMeshMaterialInfo, TazoMeshMaterialInfo);
DESCRIBE(GIRegionInfo, void, banksBaseMeshMaterialInfo, regions);
DESCRIBE(GameItemSetup, Engine::DataAsset, currencies, tokens, potions, regionInfo, missionSlotIcons);

}  // namespace Quib
