#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Tells editors to lock a layer while this object is active.
class LockLayerWhileActive : public Engine::Component {
 public:
  std::string Layer;
  DESCRIBED(LockLayerWhileActive)
};

}  // namespace Quib
