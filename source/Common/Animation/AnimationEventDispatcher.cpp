#include "source/Common/Animation/AnimationEventDispatcher.h"

namespace Quib {

DESCRIBE(AnimationEventDispatcher, Engine::Component, AnimationEvent);

}  // namespace Quib
