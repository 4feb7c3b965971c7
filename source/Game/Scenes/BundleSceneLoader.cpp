#include "source/Game/Scenes/BundleSceneLoader.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

DESCRIBE(BundleSceneLoader, Engine::Component, _sceneBundlePath, _sceneName);

void BundleSceneLoader::HandleSceneStart() {
  AssetBundleLoadFacade::AssetLoader().LoadSceneAsync(_sceneName, Engine::SceneMode::Additive, _sceneBundlePath);
}

}  // namespace Quib
