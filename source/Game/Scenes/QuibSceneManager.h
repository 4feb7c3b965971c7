#pragma once

#include "engine/core/Object.h"

namespace Quib {

// The scenes of the game's states.
class QuibSceneManager : public Engine::Object {
 public:
  int32_t LoadedSceneCount() const;  // those that still load count too
};

}  // namespace Quib
