#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Tells editors which layer is not to be touched while its object is active.
class LockLayerWhileActive : public Engine::Component {
 public:
  std::string Layer;
  DESCRIBED(LockLayerWhileActive)
};

}  // namespace Quib
