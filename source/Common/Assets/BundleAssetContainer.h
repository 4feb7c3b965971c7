#pragma once

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"

namespace Quib {

// Holds one asset at a time. A new load replaces the previous one, whose callback is then never called.
template <class T>
class BundleAssetContainer : public Engine::Object {
 public:
  Engine::Callback<void(Engine::Ref<T>)> OnAssetLoaded;  // gets null if loading has failed
  Engine::Callback<void(Engine::Ref<T>, const std::string& path)> OnAssetLoadedWithPath;

  ~BundleAssetContainer() override { Unload(); }
  Engine::Ref<T> Asset() const { return _asset; }
  const std::string& CurrentAssetPath() const { return _currentAssetPath; }

  void Load(const std::string& assetPath) {
    Unload();
    _currentAssetPath = assetPath;
    _assetHandle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
        assetPath, Engine::Bind<&BundleAssetContainer::AssetLoaded>(this), "", assetPath);
  }
  void Unload() {
    AssetHandleHelper::Clear(_assetHandle);
    _asset = nullptr;
    _currentAssetPath.clear();
  }
  void AssetLoaded(const AssetHandleRef& handle) {
    std::string path = handle->AssetPath();
    if (!_assetHandle || (!path.empty() && path != _currentAssetPath)) return;
    _asset = handle->Asset().template As<T>();
    if (!_asset) Unload();
    Engine::Ref<T> asset = _asset;  // a listener may load the next one
    OnAssetLoaded(asset);
    OnAssetLoadedWithPath(asset, path);
  }

 private:
  Engine::Ref<T> _asset;
  std::string _currentAssetPath;
  AssetHandleRef _assetHandle;
};

}  // namespace Quib
