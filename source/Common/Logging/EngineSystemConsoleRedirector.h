#pragma once

#include "engine/core/Type.h"

namespace Quib {

ENUM(EConsoleRedirect, None = 0, Out = 1, Error = 2)
FLAGS(EConsoleRedirect)

// Sends what is written to the process's standard streams to the engine's log instead, one entry for each write.
struct EngineSystemConsoleRedirector {
  static void Redirect(EConsoleRedirect redirect);
};

}  // namespace Quib
