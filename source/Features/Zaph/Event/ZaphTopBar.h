#pragma once

#include <memory>
#include <vector>

#include "source/Common/Util/SharedGuard.h"

namespace Quib {

class ZaphEventInfo;

// Shows on the top bar, for these events, the alliance with its ranks in their leaderboards, and up to `maxEnergies`
// energies that their battles cost. They stay as long as the result is held.
[[nodiscard]] SharedGuard HoldZaphTopBar(const std::vector<std::shared_ptr<ZaphEventInfo>>& events, size_t maxEnergies);

}  // namespace Quib
