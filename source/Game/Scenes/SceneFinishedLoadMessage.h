#pragma once

#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// A message: the scenes of another state of the game are there and ready.
struct SceneFinishedLoadMessage {
  GameState OldState = GameState::Initialization, NewState = GameState::Initialization;
};

}  // namespace Quib
