#include "source/Features/AllianceWars/Map/Authoring/Unused/LockLayerWhileActive.h"

namespace Quib {

DESCRIBE(LockLayerWhileActive, Engine::Component, Layer);

}  // namespace Quib
