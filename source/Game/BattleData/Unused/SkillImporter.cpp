/*
 * Describes SkillImporter to the engine as a data asset without fields.
 */
#include "source/Game/BattleData/Unused/SkillImporter.h"

namespace Quib {

DESCRIBE(SkillImporter, Engine::DataAsset);

}  // namespace Quib
