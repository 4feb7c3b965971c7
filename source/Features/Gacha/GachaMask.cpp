#include "source/Features/Gacha/GachaMask.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(GachaMask, Engine::Component);

void GachaMask::GenerateMask(const std::vector<int32_t>&) { Engine::NotBuilt("GachaMask::GenerateMask"); }

}  // namespace Quib
