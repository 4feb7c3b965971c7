#include "source/Game/Scenes/QuibSceneConfiguration.h"

#include <algorithm>

namespace Quib {

DESCRIBE(QuibGameScene, void, State, TargetScenes);
DESCRIBE(QuibSceneConfiguration, Engine::DataAsset, _gameScenes);

std::vector<std::string> QuibSceneConfiguration::GetScenesForState(GameState state) const {
  auto found = std::ranges::find(_gameScenes, state, &QuibGameScene::State);
  return found == _gameScenes.end() ? std::vector<std::string>() : found->TargetScenes;
}

}  // namespace Quib
