#pragma once

#include <memory>
#include <vector>

#include "source/Common/Util/Held.h"

namespace Quib {

class ZaphEventInfo;

// What the bar on top shows with these bosses: the alliance, how it stands against others, and the energies that the
// first battles take. As long as the screen holds it.
[[nodiscard]] Held HoldZaphTopBar(const std::vector<std::shared_ptr<ZaphEventInfo>>& events, size_t mostEnergies);

}  // namespace Quib
