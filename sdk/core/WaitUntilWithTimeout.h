#pragma once

#include <functional>
#include <string>

#include "engine/core/Routine.h"

namespace Kestrix {

// A routine that waits until the condition is true or the time has passed, in game time. With `failure`, a timeout
// throws an error with that text.
Engine::Routine WaitUntilWithTimeout(std::function<bool()> predicate, float maxSeconds, std::string failure = "");

}  // namespace Kestrix
