#include "source/Common/Sound/Unused/MuteSoundEventDispatcher.h"

namespace Quib {

DESCRIBE(MuteSoundEventDispatcher, Engine::Component, PlaySound2D);

// ---- View models

void MuteSoundEventDispatcher::PlaySound2D(const std::string&) {}

}  // namespace Quib
