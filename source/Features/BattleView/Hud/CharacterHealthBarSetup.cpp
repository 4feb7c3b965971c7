#include "source/Features/BattleView/Hud/CharacterHealthBarSetup.h"

namespace Quib {

DESCRIBE(CharacterHealthBarSetup, Engine::DataAsset, HealthGradient, HealthPerPip);

}  // namespace Quib
