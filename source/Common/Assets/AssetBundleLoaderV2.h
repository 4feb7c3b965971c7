#pragma once

#include <unordered_map>

#include "source/Common/Assets/BundleStore.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Loads assets from content bundles. Requests for the same asset or bundle share one load. What is no longer used is
// unloaded, an asset only some time after its last handle, so that the next screen can still use it.
class AssetBundleLoaderV2 : public Engine::Object, public IAssetLoader {
 public:
  AssetBundleLoaderV2();
  ~AssetBundleLoaderV2() override;

  std::shared_ptr<const AssetBundleTreeNode> BundleTree() const override { return _bundleTree; }
  bool IsInitialized() const override { return _isInitialized; }
  void Initialize() override;  // takes until the main bundle is on the device

  AssetHandleRef LoadAssetAsync(const std::string& assetPath, AssetLoadCompleteCallback callback = {},
                                const std::string& assetBundleName = "", Engine::Any context = {}) override;
  AssetHandleRef LoadAsset(const std::string& assetPath, AssetLoadCompleteCallback callback = {},
                           const std::string& assetBundleName = "", Engine::Any context = {}) override;
  Engine::Routine LoadInitialContentAsset(std::string assetPath,
                                          Engine::Callback<void(Engine::Ref<Engine::Atlas>)> callback) override;
  // Calls back before it returns if the loader is initialized and the bundle is on the device.
  template <class T>
  void LoadInitialContentAssetImmediate(const std::string& assetPath, Engine::Callback<void(Engine::Ref<T>)> callback) {
    LoadInitialContent(assetPath, [callback](Engine::Ref<Engine::Object> asset) { callback(asset.As<T>()); });
  }
  void LoadSceneAsync(const std::string& sceneName, Engine::SceneMode mode, const std::string& sceneBundleName = "",
                      const std::vector<std::string>& customBundlesDependencies = {},
                      SceneLoadCallback onLoadCompleted = {}, bool allowSceneActivation = true) override;

  void RegisterInstance(const AssetHandleRef& assetHandle, Engine::Ref<Engine::Object> instance) override;
  void FreeInstance(const Engine::Ref<Engine::Object>& instance) override;
  void FreeScene(const std::string& sceneName) override;
  void Reset() override;         // closes everything but the initial content; pending requests get no callback
  void StopRequests() override;  // until the loader is initialized again
  int32_t CountHolds() const;    // handles and instances that keep assets loaded; a screen has to release its own

 private:
  struct AssetInfo;
  struct SceneInfo;
  struct LoadAssetRequest;
  struct LoadSceneRequest;
  struct AssetUnloadRequest;
  class AssetHandle;
  using AssetInfoRef = std::shared_ptr<AssetInfo>;
  using ObjectCallback = Engine::Callback<void(Engine::Ref<Engine::Object>)>;

  void Update();
  void UpdateAssetRequests();
  void UpdateSceneLoadRequests();
  void PrepareAssetsUnload();
  void UnloadUnusedAssets();

  void TryToOpenMainBundle();

  std::shared_ptr<AssetHandle> StartLoadAsset(const std::string& assetPath, const std::string& assetBundleName,
                                              bool asyncLoad, Engine::Any context, AssetLoadCompleteCallback callback);
  void LoadInitialContent(const std::string& assetPath, ObjectCallback callback);
  void Start(const std::shared_ptr<LoadAssetRequest>& request);
  void Load(LoadAssetRequest& request, const BundleInfoRef& bundle);
  void FinalizeLoadAssetRequest(LoadAssetRequest& request, const Engine::Ref<Engine::Object>& asset);
  void FreeAsset(const AssetInfoRef& asset);

  void Start(const std::shared_ptr<LoadSceneRequest>& request);
  void FinalizeLoadSceneRequest(LoadSceneRequest& request);

  bool _isInitialized = false;
  BundleStore _bundles;
  std::shared_ptr<const AssetBundleTreeNode> _bundleTree;

  RequestList<LoadAssetRequest> _assetRequests;
  RequestList<LoadSceneRequest> _sceneRequests;

  CaseInsensitiveMap<AssetInfoRef> _loadedAssets;  // by path
  std::unordered_map<Engine::Ref<Engine::Object>, AssetInfoRef> _instanceMap;
  std::vector<AssetUnloadRequest> _assetUnloadRequests;
  std::vector<SceneInfo> _loadedSceneList;
};

}  // namespace Quib
