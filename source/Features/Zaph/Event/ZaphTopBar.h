#pragma once

#include <memory>
#include <vector>

#include "source/Common/Util/Held.h"

namespace Quib {

class ZaphEventInfo;

// The bar on top for these events: the alliance, its ranks in their leaderboards, and up to `mostEnergies` energies
// that their battles cost. It stays as long as the result is held.
[[nodiscard]] Held HoldZaphTopBar(const std::vector<std::shared_ptr<ZaphEventInfo>>& events, size_t mostEnergies);

}  // namespace Quib
