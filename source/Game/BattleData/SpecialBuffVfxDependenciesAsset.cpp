/*
 * Names the members to be stored for the asset and its entries.
 */
#include "source/Game/BattleData/SpecialBuffVfxDependenciesAsset.h"

namespace Quib {

DESCRIBE(SpecialBuffVFXDependency, void, SkillId, VfxNames, IconNames, SideIconNames, AmbianceNames);
DESCRIBE(SpecialBuffVfxDependenciesAsset, Engine::DataAsset, Dependencies);

}  // namespace Quib
