/*
 * Starts a scene load when its own scene starts, either through the LoadingManager or directly
 * with LoadMode. It also listens for loaded scenes so that, after an additive load, it can unload
 * its own scene.
 */
#include "framework/Scenes/Unused/LoadSceneOnStart.h"

#include "engine/core/Log.h"
#include "framework/Scenes/Unused/LoadingManager.h"

namespace Morvent {

DESCRIBE(LoadSceneOnStart, Engine::Component, SceneToLoad, LoadAsync, LoadMode, UnloadThisSceneAfterLoad,
         UseLoadingManager, LoadingManagerMode);

void LoadSceneOnStart::HandleSceneStart() {
  if (SceneToLoad.empty()) {  // the engine would take the first scene, perhaps this one
    Engine::Log::Error(Owner().Name + " doesn't set the scene to load.", this);
    return;
  }
  Engine::Scenes::Loaded().Add(Engine::Bind<&LoadSceneOnStart::OnSceneLoaded>(this));
  if (UseLoadingManager) {
    LoadingManager::Load(LoadingManagerMode, SceneToLoad);
  } else {
    Engine::Scenes::Load(SceneToLoad, LoadMode);
  }
}

void LoadSceneOnStart::OnSceneLoaded(Engine::Scene& scene, Engine::SceneMode) {
  // Other scenes may be reported here too, hence the name check. Only an additive load leaves the
  // old scene to be unloaded.
  if (scene.Name == SceneToLoad && LoadMode == Engine::SceneMode::Additive && UnloadThisSceneAfterLoad) {
    Engine::Scenes::Unload(Owner().GetScene()->Name);
  }
}

}  // namespace Morvent
