#include "source/Common/Assets/AssetBundleLoaderV2.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleTree.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Common/Assets/AssetUtils.h"

namespace Quib {

static constexpr int32_t MAX_LOAD_RETRY = 2;
static constexpr double _secondsBeforeUnload = 2;

// ---- What is loaded

// An open bundle. It stays open while anything below, a load or another bundle, shares it.
struct AssetBundleLoaderV2::BundleInfo {
  std::string BundleName;
  Engine::Ref<Engine::Bundle> Bundle;
  std::vector<BundleInfoRef> Dependencies;
  bool NeverUnload = false;
};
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

  static void Answer(const std::shared_ptr<AssetHandle>& handle, const AssetInfoRef& asset) {  // none: it failed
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

// ---- What is being loaded

struct AssetBundleLoaderV2::LoadAssetRequest {
  std::string Filename, BundleName;
  bool AsyncLoad = true;
  std::vector<std::shared_ptr<AssetHandle>> AssetHandles;
  bool IsStarted = false, IsAnswered = false;
  BundleInfoRef Bundle;
  std::optional<Engine::Operation<Engine::Ref<Engine::Object>>> Request;
};
struct AssetBundleLoaderV2::LoadBundleRequest {
  std::string BundleName;
  bool AsyncLoad = true;
  std::vector<BundleCallback> WhenLoaded;
  bool IsEntering = true;  // until all its dependencies are requested, too
  size_t PendingDependencies = 0;
  std::vector<BundleInfoRef> Dependencies;
  bool HasLostDependency = false, Downloading = false, IsAnswered = false;
  int32_t RetryCount = 0;
  std::optional<Engine::Operation<Engine::Ref<Engine::Bundle>>> Request;

  void Answer(const BundleInfoRef& bundle) {
    IsAnswered = true;
    for (const BundleCallback& callback : std::exchange(WhenLoaded, {})) callback(bundle);
  }
};
struct AssetBundleLoaderV2::LoadSceneRequest {
  std::string SceneName;
  Engine::SceneMode Mode;
  std::string BundleName;
  std::vector<std::string> BundleDependencies;  // the scene loads without those that can't be had
  bool AllowSceneActivation;
  std::vector<SceneLoadCallback> Callbacks;
  bool IsStarted = false, HasLostBundle = false, IsAnswered = false;
  size_t PendingBundles = 0;
  std::vector<BundleInfoRef> Bundles;
  std::optional<Engine::SceneLoad> Request;
};

// ---- Life

std::vector<AssetBundleLoaderV2::BundleInfoRef> AssetBundleLoaderV2::_staticInitialContentBundles;

AssetBundleLoaderV2::AssetBundleLoaderV2() {
  std::erase_if(_staticInitialContentBundles, [](const BundleInfoRef& bundle) { return !bundle->Bundle; });
  for (const BundleInfoRef& bundle : _staticInitialContentBundles) _loadedBundles[bundle->BundleName] = bundle;
}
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
    _assetBundleManifest = main->Load<Engine::BundleManifest>(AssetBundlePaths::MainAssetBundleManifestName);
    main->Unload(false);
  }
  if (!_assetBundleManifest) {
    manager.FileSystem().RemoveBundlePathForReDownloadFile(AssetBundlePaths::MainAssetBundleName);
    manager.RequestBundle(AssetBundlePaths::MainAssetBundleName, false, true);
    return;
  }
  _isInitialized = true;
  Engine::InBackground([names = _assetBundleManifest->AllBundles()] {
    return std::shared_ptr<const AssetBundleTreeNode>(AssetBundleTree::CreateFrom(names));
  }).WhenDone(Engine::Bind(this, [this](std::shared_ptr<const AssetBundleTreeNode> tree) { _bundleTree = tree; }));
}

void AssetBundleLoaderV2::StopRequests() {
  Morvent::EventProxy::OnUpdate.RemoveListener(Engine::Bind<&AssetBundleLoaderV2::Update>(this));
  _isInitialized = false;
  _assetRequests.EraseIf([](const LoadAssetRequest& request) { return !request.IsStarted; });
}

void AssetBundleLoaderV2::Reset() {
  StopRequests();
  _assetRequests.TakeAll();
  _sceneRequests.TakeAll();
  for (const auto& request : _bundleRequests.TakeAll()) {
    if (!request->Request || request->IsAnswered) continue;
    request->Request->WhenDone([](const Engine::Ref<Engine::Bundle>& bundle) {
      if (bundle) bundle->Unload(true);
    });
  }
  _instanceMap.clear();
  _assetUnloadRequests.clear();
  _loadedAssets.clear();
  _loadedSceneList.clear();
  std::erase_if(_loadedBundles, [](const auto& entry) {
    const BundleInfo& bundle = *entry.second;
    if (!bundle.NeverUnload && bundle.Bundle) bundle.Bundle->Unload(true);
    return !bundle.NeverUnload;
  });
  _assetBundleManifest = nullptr;
  _bundleTree = nullptr;
}

void AssetBundleLoaderV2::Update() {
  if (!_isInitialized) TryToOpenMainBundle();
  if (!_isInitialized) return;
  UpdateAssetRequests();
  UpdateSceneLoadRequests();
  UpdateBundleLoadRequests();
  UpdateAssetLoadRequests();
  // Only here: a receiver may run the steps above from within them.
  _assetRequests.ForgetAnswered();
  _bundleRequests.ForgetAnswered();
  _sceneRequests.ForgetAnswered();

  PrepareAssetsUnload();
  std::erase_if(_loadedSceneList, [](const SceneInfo& scene) { return scene.ReferenceCount < 1; });
  UnloadUnusedAssets();
  UnloadUnusedBundles();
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
  }
  request->AsyncLoad &= asyncLoad;
  request->AssetHandles.push_back(handle);
  return handle;
}

void AssetBundleLoaderV2::UpdateAssetRequests() {
  _assetRequests.ForEachWaiting([this](const std::shared_ptr<LoadAssetRequest>& request) {
    if (std::exchange(request->IsStarted, true)) return;
    if (_loadedAssets.contains(request->Filename)) return FinalizeLoadAssetRequest(*request, nullptr);
    RequestBundleLoad(request->BundleName, request->AsyncLoad,
                      Engine::Bind(this, [this, request](const BundleInfoRef& bundle) { Load(*request, bundle); }));
  });
}

void AssetBundleLoaderV2::Load(LoadAssetRequest& request, const BundleInfoRef& bundle) {
  request.Bundle = bundle;
  if (!bundle) {
    FinalizeLoadAssetRequest(request, nullptr);
  } else if (request.AsyncLoad) {
    request.Request = bundle->Bundle->LoadAsync<Engine::Object>(request.Filename);
  } else {
    FinalizeLoadAssetRequest(request, bundle->Bundle->Load<Engine::Object>(request.Filename));
  }
}

void AssetBundleLoaderV2::UpdateAssetLoadRequests() {
  _assetRequests.ForEachWaiting([this](const std::shared_ptr<LoadAssetRequest>& request) {
    if (request->Request && request->Request->IsDone()) FinalizeLoadAssetRequest(*request, request->Request->Result());
  });
}

void AssetBundleLoaderV2::FinalizeLoadAssetRequest(LoadAssetRequest& request,
                                                   const Engine::Ref<Engine::Object>& asset) {
  AssetInfoRef info;
  if (auto loaded = _loadedAssets.find(request.Filename); loaded != _loadedAssets.end()) {
    info = loaded->second;
  } else if (asset) {
    info = std::make_shared<AssetInfo>(AssetInfo{0, asset, request.Bundle});
    _loadedAssets[request.Filename] = info;
  }
  request.IsAnswered = true;
  for (const auto& handle : std::exchange(request.AssetHandles, {})) AssetHandle::Answer(handle, info);
}

void AssetBundleLoaderV2::LoadInitialContent(const std::string& assetPath, ObjectCallback callback) {
  StartLoadAsset(assetPath, "", false, {},
                 Engine::Bind(this, [this, assetPath, callback](const AssetHandleRef& handle) {
                   auto bundle = _loadedBundles.find(AssetBundlePaths::AssetPathToBundleName(assetPath));
                   if (bundle != _loadedBundles.end()) KeepOpen(bundle->second);
                   callback(handle->Asset());
                 }));
  if (!_isInitialized) return;
  UpdateAssetRequests();
  UpdateBundleLoadRequests();
  UpdateAssetLoadRequests();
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
    throw Engine::DuplicateKeyError("The instance is registered already.");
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

// ---- Bundles

void AssetBundleLoaderV2::RequestBundleLoad(const std::string& bundleName, bool asyncLoad,
                                            const BundleCallback& whenLoaded) {
  if (auto loaded = _loadedBundles.find(bundleName); loaded != _loadedBundles.end()) {
    whenLoaded(loaded->second);
    return;
  }
  if (auto known = _bundleRequests.FindWaiting(bundleName)) {
    known->WhenLoaded.push_back(whenLoaded);
    return;
  }
  auto request = std::make_shared<LoadBundleRequest>();
  BundleEntryRef listed = AssetBundleManager::Instance().FindInCatalog(bundleName);
  request->BundleName = listed ? listed->LocalPath : bundleName;  // files are found by their exact spelling
  request->AsyncLoad = asyncLoad;
  request->WhenLoaded = {whenLoaded};
  _bundleRequests.Enter(bundleName, request);
  RequestDependencies(request);
  _bundleRequests.Queue(request);
}

void AssetBundleLoaderV2::RequestDependencies(const std::shared_ptr<LoadBundleRequest>& request) {
  for (const std::string& dependency : _assetBundleManifest->AllDependencies(request->BundleName)) {
    // A bundle that is entering needs this one in turn: if they waited for each other, neither would ever open.
    const auto known = _bundleRequests.FindWaiting(dependency);
    if (known && known->IsEntering) continue;
    ++request->PendingDependencies;
    RequestBundleLoad(dependency, request->AsyncLoad, [request](const BundleInfoRef& bundle) {
      --request->PendingDependencies;
      if (bundle) {
        request->Dependencies.push_back(bundle);
      } else {
        request->HasLostDependency = true;
      }
    });
  }
  request->IsEntering = false;
}

void AssetBundleLoaderV2::UpdateBundleLoadRequests() {
  _bundleRequests.ForEachWaiting([this](const std::shared_ptr<LoadBundleRequest>& request) {
    try {
      Advance(*request);
    } catch (const Engine::Error&) {
      Engine::Log::WriteException("The bundle " + request->BundleName + " can't be loaded");
      request->Answer(nullptr);
    }
  });
}

void AssetBundleLoaderV2::Advance(LoadBundleRequest& request) {
  if (request.HasLostDependency) {
    request.Answer(nullptr);
  } else if (request.Request) {
    if (request.Request->IsDone()) FinalizeLoadBundleRequest(request, request.Request->Result());
  } else if (request.PendingDependencies == 0) {
    TryDownloadOrLoadBundleIfExists(request);
  }
}

void AssetBundleLoaderV2::TryDownloadOrLoadBundleIfExists(LoadBundleRequest& request) {
  AssetFileSystem& files = AssetBundleManager::Instance().FileSystem();
  auto path = files.ResolveBundlePath(request.BundleName);
  if (!path) {
    if (!request.Downloading) RequestBundleDownload(request, false);
    return;
  }
  request.Downloading = false;
  // What ships with the game may lie inside its package, where no plain file is to be seen.
  bool isDownload = path->starts_with(Engine::Device().DataFolder);
  auto integrity = files.TryGetFileIntegrityFromMap(request.BundleName);
  if (!integrity || integrity->CRC == 0 || (isDownload && !Engine::Files::Exists(*path))) {
    files.RemoveBundlePathForReDownloadFile(request.BundleName);
    RequestBundleDownload(request, true);
    return;
  }
  uint32_t checkSum = isDownload ? integrity->IntegrityCheck : integrity->CRC;  // the file is read once for it
  if (request.AsyncLoad) {
    request.Request = Engine::Bundle::OpenAsync(*path, checkSum);
  } else {
    FinalizeLoadBundleRequest(request, Engine::Bundle::Open(*path, checkSum));
  }
}

void AssetBundleLoaderV2::RequestBundleDownload(LoadBundleRequest& request, bool first) {
  AssetBundleManager& manager = AssetBundleManager::Instance();
  BundleEntryRef listed = manager.FindInCatalog(request.BundleName);
  if (!listed || listed->Status == BundleEntry::Statuses::DoNotDownload) {  // it would never come
    request.Answer(nullptr);
    return;
  }
  request.Downloading = true;
  manager.RequestBundle(request.BundleName, false, first);
}

void AssetBundleLoaderV2::FinalizeLoadBundleRequest(LoadBundleRequest& request,
                                                    const Engine::Ref<Engine::Bundle>& bundle) {
  if (bundle) {
    auto info = std::make_shared<BundleInfo>(BundleInfo{request.BundleName, bundle, std::move(request.Dependencies)});
    _loadedBundles[request.BundleName] = info;
    request.Answer(info);
  } else if (request.RetryCount < MAX_LOAD_RETRY) {
    ++request.RetryCount;
    request.Request.reset();
    AssetBundleManager::Instance().FileSystem().RemoveBundlePathForReDownloadFile(request.BundleName);
    RequestBundleDownload(request, true);
  } else {
    request.Answer(nullptr);
  }
}

void AssetBundleLoaderV2::KeepOpen(const BundleInfoRef& bundle) {
  if (std::exchange(bundle->NeverUnload, true)) return;
  _staticInitialContentBundles.push_back(bundle);
  for (const BundleInfoRef& dependency : bundle->Dependencies) KeepOpen(dependency);
}

void AssetBundleLoaderV2::UnloadUnusedBundles() {
  auto unloadIfUnused = [](const auto& entry) {
    const BundleInfoRef& bundle = entry.second;
    if (bundle->NeverUnload || bundle.use_count() > 1) return false;
    if (bundle->Bundle) bundle->Bundle->Unload(true);
    return true;
  };
  while (std::erase_if(_loadedBundles, unloadIfUnused) > 0) {  // which may free those it depended on
  }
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
  request->IsStarted = true;
  request->PendingBundles = 1 + request->BundleDependencies.size();
  auto handleBundle = [request](const BundleInfoRef& bundle) {
    if (bundle) request->Bundles.push_back(bundle);
    if (--request->PendingBundles > 0 || request->HasLostBundle) return;
    request->Request = Engine::Scenes::Load(request->SceneName, request->Mode, request->AllowSceneActivation);
  };
  for (const std::string& dependency : request->BundleDependencies) RequestBundleLoad(dependency, false, handleBundle);
  RequestBundleLoad(request->BundleName, false, [request, handleBundle](const BundleInfoRef& bundle) {
    request->HasLostBundle = !bundle;
    handleBundle(bundle);
  });
}

void AssetBundleLoaderV2::UpdateSceneLoadRequests() {
  _sceneRequests.ForEachWaiting([this](const std::shared_ptr<LoadSceneRequest>& request) {
    if (!request->IsStarted) Start(request);
    bool isReady = request->Request && (request->Request->IsDone() || !request->AllowSceneActivation);
    if (isReady || request->HasLostBundle) FinalizeLoadSceneRequest(*request);
  });
}

void AssetBundleLoaderV2::FinalizeLoadSceneRequest(LoadSceneRequest& request) {
  request.IsAnswered = true;
  bool hasFailed = request.HasLostBundle || (request.Request->IsDone() && !request.Request->Result());
  if (hasFailed) {
    request.Request.reset();
  } else {
    auto scene = std::ranges::find_if(_loadedSceneList, [&](const SceneInfo& known) {
      return Engine::SameText()(known.SceneName, request.SceneName);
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
    if (Engine::SameText()(scene.SceneName, sceneName)) --scene.ReferenceCount;
  }
}

}  // namespace Quib
