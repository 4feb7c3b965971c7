#pragma once

#include <functional>
#include <string>

#include "engine/core/Routine.h"

namespace Kestrix {

// To be awaited: ends when the condition holds, or when so much game time has passed. With a failure text it is an
// error to need longer.
Engine::Routine WaitUntilWithTimeout(std::function<bool()> predicate, float maxSeconds, std::string failure = "");

}  // namespace Kestrix
