#pragma once

#include "engine/core/Error.h"

namespace Quib::Battle {

// An error in a battle. If a skill throws it, only that skill ends.
struct VadovGameplayException : Engine::Error {
  using Engine::Error::Error;
};
// Thrown when so much has happened that the battle would never end. It isn't handled as the failure of a single skill,
// but stops the whole battle.
struct EndlessBattleException : VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
};
struct VadovMaestroException : VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
};

}  // namespace Quib::Battle
