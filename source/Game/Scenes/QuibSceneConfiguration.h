#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

struct QuibGameScene {
  GameState State = GameState::Initialization;
  std::vector<std::string> TargetScenes;  // loaded in this order; new objects go to the last one
  RECORD(QuibGameScene)
};

// Which scenes belong to each game state.
class QuibSceneConfiguration : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "data/SceneConfiguration";

  std::vector<std::string> GetScenesForState(GameState state) const;  // empty: the state changes no scene

 private:
  std::vector<QuibGameScene> _gameScenes;
  DESCRIBED(QuibSceneConfiguration)
};

}  // namespace Quib
