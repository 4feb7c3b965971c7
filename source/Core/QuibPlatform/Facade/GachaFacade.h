#pragma once

#include "engine/core/Type.h"

namespace Quib {

// The game's side of the gacha wheels.
class GachaFacade : public Engine::Object {
 public:
  NESTED_ENUM(ESpinStatus, Spinning = 0, SpinFail = 1, Ready = 2, Skip = 3)
};

}  // namespace Quib
