#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"

namespace Quib {

// Sets the trigger and waits until the state to which it leads has played to its end, once if it goes round. Waits for
// no state that doesn't come, nor for an animator that is switched off.
Engine::Routine Play(Engine::Ref<Engine::Animator> animator, Engine::NameId trigger, std::string state);

}  // namespace Quib
