#pragma once

#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// A message: the scenes of another state of the game are about to come.
struct SceneContextChangingMessage {
  GameState FromState = GameState::Initialization, ToState = GameState::Initialization;
};

}  // namespace Quib
