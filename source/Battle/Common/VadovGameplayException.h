#pragma once

#include "engine/core/Error.h"

namespace Quib::Battle {

// What stops a battle; the battle view's own errors derive from it too.
struct VadovGameplayException : Engine::Error {
  using Engine::Error::Error;
};
// So much has happened that the battle will never end. No skill's own failure: it leaves the battle stopped.
struct EndlessBattleException : VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
};
struct VadovMaestroException : VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
};

}  // namespace Quib::Battle
