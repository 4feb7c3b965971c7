#pragma once

#include <string>

#include "engine/assets/Scenes.h"

namespace Morvent {

// Loads another scene as soon as its own has started.
class LoadSceneOnStart : public Engine::Component {
 public:
  std::string SceneToLoad;
  bool LoadAsync = true;  // has no effect: scenes are never loaded within the call
  Engine::SceneMode LoadMode = Engine::SceneMode::Single;
  bool UnloadThisSceneAfterLoad = false;  // after the other scene has been added
  bool UseLoadingManager = true;          // with its loading screen; it replaces all scenes
  std::string LoadingManagerMode;

  void HandleSceneStart() override;

 private:
  void OnSceneLoaded(Engine::Scene& scene, Engine::SceneMode loadSceneMode);
  DESCRIBED(LoadSceneOnStart)
};

}  // namespace Morvent
