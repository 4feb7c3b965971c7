#pragma once

#include "engine/core/Routine.h"

namespace Quib {

// Shows the popup for a missing network as soon as possible, unless the network comes back first. Ends when the popup
// is closed. The popup never covers a battle or replaces an error, and while the game loads it replaces nothing at all.
Engine::Routine ShowNoInternetPopupCR();

}  // namespace Quib
