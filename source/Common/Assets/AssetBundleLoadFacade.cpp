#include "source/Common/Assets/AssetBundleLoadFacade.h"

#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/AssetBundleLoaderV2.h"

namespace Quib {

static Engine::Owned<AssetBundleLoaderV2> _assetLoader;

IAssetLoader& AssetBundleLoadFacade::AssetLoader() {
  if (!_assetLoader) {
    _assetLoader = Engine::MakeOwned<AssetBundleLoaderV2>();
    Morvent::Singletons::AtEnd([] { _assetLoader = nullptr; });
  }
  return *_assetLoader;
}

void AssetBundleLoadFacade::StopAssetRequests() {
  if (_assetLoader) _assetLoader->StopRequests();
}

void AssetBundleLoadFacade::ResetAssetLoader() {
  if (!_assetLoader) return;
  _assetLoader->Reset();
  // Keeps the old loader until the next frame, because the reset may be called by one of its own callbacks.
  Engine::RunOnMainThread([former = std::shared_ptr<AssetBundleLoaderV2>(std::move(_assetLoader))] {}, true);
}

}  // namespace Quib
