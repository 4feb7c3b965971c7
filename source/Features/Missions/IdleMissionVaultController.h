#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

// How full the vault of the characters' missions is.
struct IdleMissionVaultController {
  static std::string GetVaultIconState() {  // "empty", "25per", "50per", "75per", "full"
    Engine::NotBuilt("IdleMissionVaultController::GetVaultIconState");
  }
};

}  // namespace Quib
