#include "source/Features/Gacha/Prizes/Unused/AnimationHitListener.h"

namespace Quib {

DESCRIBE(AnimationHitListener, Engine::Component, CollectHit);

}  // namespace Quib
