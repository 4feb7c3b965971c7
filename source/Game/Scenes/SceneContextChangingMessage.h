#pragma once

#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// A message: the scenes of another game state are about to be loaded.
struct SceneContextChangingMessage {
  GameState FromState = GameState::Initialization, ToState = GameState::Initialization;
};

}  // namespace Quib
