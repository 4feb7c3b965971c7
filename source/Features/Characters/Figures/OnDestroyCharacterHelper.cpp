#include "source/Features/Characters/Figures/OnDestroyCharacterHelper.h"

#include <utility>

namespace Quib {

DESCRIBE(OnDestroyCharacterHelper, Engine::Component);

void OnDestroyCharacterHelper::HandleDestruction() { std::exchange(OnBeingDestroyed, {})(Owner()); }

}  // namespace Quib
