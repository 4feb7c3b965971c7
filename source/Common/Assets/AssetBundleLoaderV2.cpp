#include "source/Common/Assets/AssetBundleLoaderV2.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleTree.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Common/Assets/AssetUtils.h"

namespace Quib {

static constexpr double _secondsBeforeUnload = 2;

// ---- What is loaded

struct AssetBundleLoaderV2::AssetInfo {
  int32_t ReferenceCount = 0;  // handles, instances
  Engine::Ref<Engine::Object> Asset;
  BundleInfoRef Bundle;
};
struct AssetBundleLoaderV2::SceneInfo {
  int32_t ReferenceCount = 0;
  std::string SceneName;
  std::vector<BundleInfoRef> Bundles;
};
struct AssetBundleLoaderV2::AssetUnloadRequest {
  AssetInfoRef Asset;  // keeps the last handle's reference until its time is over
  double Timestamp;
};

class AssetBundleLoaderV2::AssetHandle : public IAssetHandle {
 public:
  AssetHandle(Engine::Ref<AssetBundleLoaderV2> loader, std::string assetPath, Engine::Any context,
              AssetLoadCompleteCallback callback)
      : _loader(std::move(loader)),
        _assetPath(std::move(assetPath)),
        _context(std::move(context)),
        _callback(std::move(callback)) {}

  std::string AssetPath() const override { return _assetPath; }
  Engine::Ref<Engine::Object> Asset() const override { return _asset ? _asset->Asset : nullptr; }
  Engine::Any Context() const override { return _context; }
  bool IsNull() const override { return false; }
  void Unload() override {
    _wasUnloaded = true;
    _assetPath.clear();
    _context = {};
    if (AssetInfoRef asset = std::exchange(_asset, nullptr); asset && _loader) _loader->FreeAsset(asset);
  }

  static void Complete(const std::shared_ptr<AssetHandle>& handle,
                       const AssetInfoRef& asset) {  // null if it has failed
    if (handle->_wasUnloaded) return;
    handle->_asset = asset;
    if (asset) ++asset->ReferenceCount;
    Engine::FrameClock::Guard("The receiver of an asset failed", [&] { handle->_callback(handle); });
  }

 private:
  Engine::Ref<AssetBundleLoaderV2> _loader;
  std::string _assetPath;
  Engine::Any _context;
  AssetLoadCompleteCallback _callback;
  AssetInfoRef _asset;
  bool _wasUnloaded = false;
};

int32_t AssetBundleLoaderV2::CountHolds() const {
  int32_t count = 0;
  for (const auto& [path, asset] : _loadedAssets) count += asset->ReferenceCount;
  return count;
}

// ---- What is being loaded

struct AssetBundleLoaderV2::LoadAssetRequest {
  enum class EStage { Requested, OpeningBundle, Loading, Done };
  EStage Stage = EStage::Requested;
  std::string Filename, BundleName;
  bool AsyncLoad = true;
  std::vector<std::shared_ptr<AssetHandle>> AssetHandles;
  BundleInfoRef Bundle;
  std::optional<Engine::Operation<Engine::Ref<Engine::Object>>> Request;
};
struct AssetBundleLoaderV2::LoadSceneRequest {
  enum class EStage { Requested, OpeningBundles, Lost, Loading, Done };  // Lost: its own bundle isn't available
  EStage Stage = EStage::Requested;
  std::string SceneName;
  Engine::SceneMode Mode;
  std::string BundleName;
  std::vector<std::string> BundleDependencies;  // the scene is loaded without unavailable ones
  bool AllowSceneActivation;
  std::vector<SceneLoadCallback> Callbacks;
  std::set<std::string> PendingBundles;
  std::vector<BundleInfoRef> Bundles;
  std::optional<Engine::SceneLoad> Request;

  void Take(const std::string& name, const BundleInfoRef& bundle);  // bundle: null if it isn't available
};

// ---- Life

AssetBundleLoaderV2::AssetBundleLoaderV2() = default;
AssetBundleLoaderV2::~AssetBundleLoaderV2() = default;

void AssetBundleLoaderV2::Initialize() {
  if (_isInitialized) return;
  Morvent::EventProxy::OnUpdate.AddListener(Engine::Bind<&AssetBundleLoaderV2::Update>(this));
  TryToOpenMainBundle();
}

void AssetBundleLoaderV2::TryToOpenMainBundle() {
  AssetBundleManager& manager = AssetBundleManager::Instance();
  auto path = manager.FileSystem().ResolveBundlePath(AssetBundlePaths::MainAssetBundleName);
  if (!path || !Engine::Files::Exists(*path)) return;
  auto main = Engine::Bundle::Open(*path);
  if (main) {
    _bundles.Manifest = main->Load<Engine::BundleManifest>(AssetBundlePaths::MainAssetBundleManifestName);
    main->Unload(false);
  }
  if (!_bundles.Manifest) {
    manager.FileSystem().RemoveBundlePathForReDownloadFile(AssetBundlePaths::MainAssetBundleName);
    manager.RequestBundle(AssetBundlePaths::MainAssetBundleName, false, true);
    return;
  }
  _isInitialized = true;
  Engine::RunInBackground([names = _bundles.Manifest->AllBundles()] {
    return std::shared_ptr<const AssetBundleTreeNode>(AssetBundleTree::CreateFrom(names));
  }).WhenDone(Engine::Bind(this, [this](std::shared_ptr<const AssetBundleTreeNode> tree) { _bundleTree = tree; }));
}

void AssetBundleLoaderV2::StopRequests() {
  Morvent::EventProxy::OnUpdate.RemoveListener(Engine::Bind<&AssetBundleLoaderV2::Update>(this));
  _isInitialized = false;
  _assetRequests.EraseIf(
      [](const LoadAssetRequest& request) { return request.Stage == LoadAssetRequest::EStage::Requested; });
}

void AssetBundleLoaderV2::Reset() {
  StopRequests();
  _assetRequests.TakeAll();
  _sceneRequests.TakeAll();
  _instanceMap.clear();
  _assetUnloadRequests.clear();
  _loadedAssets.clear();
  _loadedSceneList.clear();
  _bundles.Reset();
  _bundleTree = nullptr;
}

void AssetBundleLoaderV2::Update() {
  if (!_isInitialized) TryToOpenMainBundle();
  if (!_isInitialized) return;
  UpdateAssetRequests();
  UpdateSceneLoadRequests();
  _bundles.UpdateBundleLoadRequests();
  UpdateAssetRequests();  // assets that are loaded by now get their callback in this update

  PrepareAssetsUnload();
  std::erase_if(_loadedSceneList, [](const SceneInfo& scene) { return scene.ReferenceCount < 1; });
  UnloadUnusedAssets();
}

// ---- Assets

AssetHandleRef AssetBundleLoaderV2::LoadAssetAsync(const std::string& assetPath, AssetLoadCompleteCallback callback,
                                                   const std::string& assetBundleName, Engine::Any context) {
  return StartLoadAsset(assetPath, assetBundleName, true, std::move(context), std::move(callback));
}

AssetHandleRef AssetBundleLoaderV2::LoadAsset(const std::string& assetPath, AssetLoadCompleteCallback callback,
                                              const std::string& assetBundleName, Engine::Any context) {
  return StartLoadAsset(assetPath, assetBundleName, false, std::move(context), std::move(callback));
}

std::shared_ptr<AssetBundleLoaderV2::AssetHandle> AssetBundleLoaderV2::StartLoadAsset(
    const std::string& assetPath, const std::string& assetBundleName, bool asyncLoad, Engine::Any context,
    AssetLoadCompleteCallback callback) {
  auto handle = std::make_shared<AssetHandle>(this, assetPath, std::move(context), std::move(callback));
  std::string bundle = assetBundleName.empty() ? AssetBundlePaths::AssetPathToBundleName(assetPath) : assetBundleName;
  const std::string name = assetPath + "\n" + bundle;
  auto request = _assetRequests.FindWaiting(name);
  if (!request) {
    request = std::make_shared<LoadAssetRequest>();
    request->Filename = assetPath;
    request->BundleName = bundle;
    _assetRequests.Enter(name, request);
    _assetRequests.Queue(request);
  } else if (_bundles.Manifest) {
    _bundles.HandleNewRequest(bundle);
  }
  request->AsyncLoad &= asyncLoad;
  request->AssetHandles.push_back(handle);
  return handle;
}

void AssetBundleLoaderV2::UpdateAssetRequests() {
  _assetRequests.ForEachWaiting([this](const std::shared_ptr<LoadAssetRequest>& request) {
    if (request->Stage == LoadAssetRequest::EStage::Requested) {
      Start(request);
    } else if (request->Stage == LoadAssetRequest::EStage::Loading && request->Request->IsDone()) {
      FinalizeLoadAssetRequest(*request, request->Request->Result());
    }
  });
}

void AssetBundleLoaderV2::Start(const std::shared_ptr<LoadAssetRequest>& request) {
  request->Stage = LoadAssetRequest::EStage::OpeningBundle;
  if (_loadedAssets.contains(request->Filename)) return FinalizeLoadAssetRequest(*request, nullptr);
  _bundles.RequestBundleLoad(
      request->BundleName, request->AsyncLoad,
      Engine::Bind(this, [this, request](const BundleInfoRef& bundle) { Load(*request, bundle); }));
}

void AssetBundleLoaderV2::Load(LoadAssetRequest& request, const BundleInfoRef& bundle) {
  request.Bundle = bundle;
  if (!bundle) {
    FinalizeLoadAssetRequest(request, nullptr);
  } else if (request.AsyncLoad) {
    request.Stage = LoadAssetRequest::EStage::Loading;
    request.Request = bundle->Bundle->LoadAsync<Engine::Object>(request.Filename);
  } else {
    FinalizeLoadAssetRequest(request, bundle->Bundle->Load<Engine::Object>(request.Filename));
  }
}

void AssetBundleLoaderV2::FinalizeLoadAssetRequest(LoadAssetRequest& request,
                                                   const Engine::Ref<Engine::Object>& asset) {
  AssetInfoRef info;
  if (auto loaded = _loadedAssets.find(request.Filename); loaded != _loadedAssets.end()) {
    info = loaded->second;
  } else if (asset) {
    info = std::make_shared<AssetInfo>(AssetInfo{0, asset, request.Bundle});
    _loadedAssets[request.Filename] = info;
  } else if (request.Bundle || !AssetBundleManager::Instance().FindInCatalog(request.BundleName)) {
    Engine::Log::Error("Can't find the asset " + request.Filename + " in the bundle " + request.BundleName + ".");
  }
  request.Stage = LoadAssetRequest::EStage::Done;
  for (const auto& handle : std::exchange(request.AssetHandles, {})) AssetHandle::Complete(handle, info);
}

void AssetBundleLoaderV2::LoadInitialContent(const std::string& assetPath, ObjectCallback callback) {
  StartLoadAsset(assetPath, "", false, {},
                 Engine::Bind(this, [this, assetPath, callback](const AssetHandleRef& handle) {
                   const auto bundle = _bundles.Find(AssetBundlePaths::AssetPathToBundleName(assetPath));
                   if (bundle) BundleStore::KeepOpen(bundle);
                   callback(handle->Asset());
                 }));
  if (!_isInitialized) return;
  UpdateAssetRequests();
  _bundles.UpdateBundleLoadRequests();
  UpdateAssetRequests();
}

Engine::Routine AssetBundleLoaderV2::LoadInitialContentAsset(
    std::string assetPath, Engine::Callback<void(Engine::Ref<Engine::Atlas>)> callback) {
  co_await Engine::Until([this] { return _isInitialized; });
  LoadInitialContentAssetImmediate<Engine::Atlas>(assetPath, callback);
}

void AssetBundleLoaderV2::RegisterInstance(const AssetHandleRef& assetHandle, Engine::Ref<Engine::Object> instance) {
  Engine::Ref<Engine::Object> asset = assetHandle->Asset();
  auto loaded = std::ranges::find_if(_loadedAssets, [&](const auto& entry) { return entry.second->Asset == asset; });
  if (!asset || loaded == _loadedAssets.end()) throw Engine::InvalidOperationError("Unmapped loaded asset");
  if (!_instanceMap.emplace(instance, loaded->second).second) {
    throw Engine::DuplicateKeyError("The instance is already registered.");
  }
  ++loaded->second->ReferenceCount;
}

void AssetBundleLoaderV2::FreeInstance(const Engine::Ref<Engine::Object>& instance) {
  auto known = _instanceMap.find(instance);
  if (known == _instanceMap.end()) return;
  --known->second->ReferenceCount;
  _instanceMap.erase(known);
}

void AssetBundleLoaderV2::FreeAsset(const AssetInfoRef& asset) {
  if (asset->ReferenceCount > 1) {
    --asset->ReferenceCount;
  } else {
    _assetUnloadRequests.push_back({asset, Engine::Time::Now()});
  }
}

void AssetBundleLoaderV2::PrepareAssetsUnload() {
  std::erase_if(_assetUnloadRequests, [](const AssetUnloadRequest& request) {
    bool isNeededAgain = request.Asset->ReferenceCount > 1;
    if (!isNeededAgain && Engine::Time::Now() - request.Timestamp <= _secondsBeforeUnload) return false;
    --request.Asset->ReferenceCount;
    return true;
  });
}

void AssetBundleLoaderV2::UnloadUnusedAssets() {
  std::erase_if(_loadedAssets, [](const auto& entry) {
    if (entry.second->ReferenceCount > 0) return false;
    AssetUtils::UnloadAsset(entry.second->Asset);
    return true;
  });
}

// ---- Scenes

void AssetBundleLoaderV2::LoadSceneAsync(const std::string& sceneName, Engine::SceneMode mode,
                                         const std::string& sceneBundleName,
                                         const std::vector<std::string>& customBundlesDependencies,
                                         SceneLoadCallback onLoadCompleted, bool allowSceneActivation) {
  if (auto known = _sceneRequests.FindWaiting(sceneName)) {
    known->Callbacks.push_back(std::move(onLoadCompleted));
    return;
  }
  auto request = std::make_shared<LoadSceneRequest>();
  request->SceneName = sceneName;
  request->Mode = mode;
  request->BundleName =
      sceneBundleName.empty() ? AssetBundlePaths::GetVadovSceneBundleName(sceneName) : sceneBundleName;
  request->BundleDependencies = customBundlesDependencies;
  request->AllowSceneActivation = allowSceneActivation;
  request->Callbacks = {std::move(onLoadCompleted)};
  _sceneRequests.Enter(sceneName, request);
  _sceneRequests.Queue(request);
  if (_isInitialized) Start(request);
}

void AssetBundleLoaderV2::Start(const std::shared_ptr<LoadSceneRequest>& request) {
  request->Stage = LoadSceneRequest::EStage::OpeningBundles;
  request->PendingBundles = {request->BundleDependencies.begin(), request->BundleDependencies.end()};
  request->PendingBundles.insert(request->BundleName);
  for (const std::string& name : std::set(request->PendingBundles)) {
    _bundles.RequestBundleLoad(name, false,
                               [request, name](const BundleInfoRef& bundle) { request->Take(name, bundle); });
  }
}

void AssetBundleLoaderV2::LoadSceneRequest::Take(const std::string& name, const BundleInfoRef& bundle) {
  if (PendingBundles.erase(name) == 0) return;  // no longer needed
  if (bundle) Bundles.push_back(bundle);
  if (!bundle && name == BundleName) {
    PendingBundles.clear();
    Stage = EStage::Lost;
    return;
  }
  if (!PendingBundles.empty()) return;
  Stage = EStage::Loading;
  Request = Engine::Scenes::Load(SceneName, Mode, AllowSceneActivation);
}

void AssetBundleLoaderV2::UpdateSceneLoadRequests() {
  using Stages = LoadSceneRequest::EStage;
  _sceneRequests.ForEachWaiting([this](const std::shared_ptr<LoadSceneRequest>& request) {
    if (request->Stage == Stages::Requested) Start(request);
    for (const std::string& name : std::set(request->PendingBundles)) {  // the player waits behind a loading screen
      if (_bundles.MayNeverArrive(name)) request->Take(name, nullptr);
    }
    const bool isReady =
        request->Stage == Stages::Loading && (request->Request->IsDone() || !request->AllowSceneActivation);
    if (isReady || request->Stage == Stages::Lost) FinalizeLoadSceneRequest(*request);
  });
}

void AssetBundleLoaderV2::FinalizeLoadSceneRequest(LoadSceneRequest& request) {
  request.Stage = LoadSceneRequest::EStage::Done;
  bool hasFailed = !request.Request || (request.Request->IsDone() && !request.Request->Result());
  if (hasFailed) {
    request.Request.reset();
  } else {
    auto scene = std::ranges::find_if(_loadedSceneList, [&](const SceneInfo& known) {
      return Engine::EqualIgnoringCase()(known.SceneName, request.SceneName);
    });
    if (scene == _loadedSceneList.end()) scene = _loadedSceneList.insert(scene, SceneInfo{0, request.SceneName, {}});
    ++scene->ReferenceCount;
    scene->Bundles.insert(scene->Bundles.end(), request.Bundles.begin(), request.Bundles.end());
  }
  for (const SceneLoadCallback& callback : std::exchange(request.Callbacks, {})) {
    Engine::FrameClock::Guard("The receiver of a scene failed", [&] { callback(request.SceneName, request.Request); });
  }
}

void AssetBundleLoaderV2::FreeScene(const std::string& sceneName) {
  for (SceneInfo& scene : _loadedSceneList) {
    if (Engine::EqualIgnoringCase()(scene.SceneName, sceneName)) --scene.ReferenceCount;
  }
}

}  // namespace Quib
