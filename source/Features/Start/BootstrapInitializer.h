#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Alone in the first scene of all: leads on to the one that starts the game, also after a reset.
class BootstrapInitializer : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(BootstrapInitializer)
};

}  // namespace Quib
