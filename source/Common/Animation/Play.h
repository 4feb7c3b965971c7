#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"

namespace Quib {

// Sets the trigger and waits for the end of the state to which it leads; not for one that doesn't come.
Engine::Routine Play(Engine::Ref<Engine::Animator> animator, Engine::NameId trigger, std::string state);

}  // namespace Quib
