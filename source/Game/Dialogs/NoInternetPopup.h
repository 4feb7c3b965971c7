#pragma once

#include "engine/core/Routine.h"

namespace Quib {

// Tells the player as soon as the interface can, unless the network is back by then, and ends when that popup is
// closed. It covers no battle, takes no failure's place, and nobody's while the game loads.
Engine::Routine ShowNoInternetPopupCR();

}  // namespace Quib
