#pragma once

#include "engine/core/Routine.h"

namespace Quib {

struct ConnectionStatus {
  static bool HasConnection();  // of any kind
  // Tells the player, as soon as the interface can, and ends when that popup is closed. Defined beside the game's dialogs.
  static Engine::Routine ShowNoInternetPopupCR();
};

}  // namespace Quib
