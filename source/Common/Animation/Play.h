#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"

namespace Quib {

// Sets the trigger, and waits until the resulting state has ended; a looping state counts as ended after one loop.
// Doesn't wait for a state that isn't entered, or for an animator that is disabled.
Engine::Routine Play(Engine::Ref<Engine::Animator> animator, Engine::NameId trigger, std::string state);

}  // namespace Quib
