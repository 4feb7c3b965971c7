#include "source/Game/Scenes/QuibSceneManager.h"

#include <algorithm>

#include "engine/scene/Scene.h"

namespace Quib {

int32_t QuibSceneManager::LoadedSceneCount() const {
  return int32_t(std::ranges::count_if(Engine::World::Scenes(),
                                       [](const Engine::Scene* scene) { return !Engine::World::IsKept(*scene); }));
}

}  // namespace Quib
