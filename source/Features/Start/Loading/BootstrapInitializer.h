#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// The only object of the very first scene. Leads on to the scene that starts the game, also after a reset.
class BootstrapInitializer : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(BootstrapInitializer)
};

}  // namespace Quib
