#include "source/Game/Scenes/BundleSceneLoader.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

DESCRIBE(BundleSceneLoader, Engine::Component, _sceneBundlePath, _sceneName);

void BundleSceneLoader::Load(const std::vector<std::string>& otherBundles, Engine::Callback<void()> failed) {
  const auto handleLoaded = [failed = std::move(failed)](const std::string&, const auto& load) {
    if (!load) failed();
  };
  AssetBundleLoadFacade::AssetLoader().LoadSceneAsync(_sceneName, Engine::SceneMode::Additive, _sceneBundlePath,
                                                      otherBundles, handleLoaded);
}

}  // namespace Quib
