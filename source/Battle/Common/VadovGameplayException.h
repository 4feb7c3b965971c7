#pragma once

#include "engine/core/Error.h"

namespace Quib::Battle {

// What stops a battle; the battle view's own errors derive from it too.
struct VadovGameplayException : Engine::Error {
  using Engine::Error::Error;
};
struct VadovMaestroException : VadovGameplayException {
  using VadovGameplayException::VadovGameplayException;
};

}  // namespace Quib::Battle
