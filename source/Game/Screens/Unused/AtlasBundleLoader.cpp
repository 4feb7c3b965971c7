#include "source/Game/Screens/Unused/AtlasBundleLoader.h"

#include <algorithm>

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Game/Scenes/QuibSceneManager.h"

namespace Quib {

DESCRIBE(AtlasBundle, void, Atlas, BundlePath);
DESCRIBE(AtlasBundleLoader, Engine::Component, AtlasBundleMap);

static const QuibSceneManager::ResetStep _reset(2, &AtlasBundleLoader::Reset);

void AtlasBundleLoader::Reset() {
  if (_loader) Engine::Destroy(_loader);
  _loader = nullptr;
}

void AtlasBundleLoader::HandleCreation() {
  if (_loader) return;
  _loader = Owner();
  Engine::Atlas::Requested().Add(Engine::Bind<&AtlasBundleLoader::HandleRequest>(this));
}

std::optional<std::string> AtlasBundleLoader::GetBundlePathForAtlas(std::string_view atlas) const {
  const auto entry = std::ranges::find(AtlasBundleMap, atlas, &AtlasBundle::Atlas);
  return entry == AtlasBundleMap.end() ? std::nullopt : std::optional(entry->BundlePath);
}

void AtlasBundleLoader::HandleRequest(const std::string& atlas,
                                      Engine::Callback<void(Engine::Ref<Engine::Atlas>)> found) {
  const auto bundle = GetBundlePathForAtlas(atlas);
  if (bundle) StartRoutine(AssetBundleLoadFacade::AssetLoader().LoadInitialContentAsset(*bundle, std::move(found)));
}

}  // namespace Quib
