#include "source/Battle/Skills/Outcomes.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

std::string BaseEffectOutcome::ToString() const { Engine::NotBuilt("BaseEffectOutcome::ToString"); }

}  // namespace Quib::Battle
