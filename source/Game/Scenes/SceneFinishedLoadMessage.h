#pragma once

#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// A message: the scenes of another game state are loaded and ready.
struct SceneFinishedLoadMessage {
  GameState OldState = GameState::Initialization, NewState = GameState::Initialization;
};

}  // namespace Quib
