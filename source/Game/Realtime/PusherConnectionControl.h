#pragma once

#include "engine/core/Error.h"

namespace Quib {

// Connects the realtime channels anew when the game comes back.
struct PusherConnectionControl {
  static void StopAllActions() { Engine::NotBuilt("PusherConnectionControl::StopAllActions"); }
};

}  // namespace Quib
