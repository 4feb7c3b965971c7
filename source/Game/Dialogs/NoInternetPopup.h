#pragma once

#include "engine/core/Routine.h"

namespace Quib {

// Tells the player, as soon as the interface can, and ends when that popup is closed.
Engine::Routine ShowNoInternetPopupCR();

}  // namespace Quib
