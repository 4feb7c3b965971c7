#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// A state of props. Authors refer to it by the name of its file.
class StateImplNew : public Engine::DataAsset {
  DESCRIBED(StateImplNew)
};

}  // namespace Quib
