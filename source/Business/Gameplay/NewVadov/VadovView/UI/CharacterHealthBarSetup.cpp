#include "source/Business/Gameplay/NewVadov/VadovView/UI/CharacterHealthBarSetup.h"

namespace Quib {

DESCRIBE(CharacterHealthBarSetup, Engine::DataAsset, HealthGradient, HealthPerPip);

}  // namespace Quib
