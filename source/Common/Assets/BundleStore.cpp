/*
 * Opens bundles together with those they depend on, and hands them to callbacks. RequestBundleLoad
 * turns a name into a request and asks for its dependencies in the same way.
 * UpdateBundleLoadRequests has to be called again and again, as it moves the requests on through
 * finding, downloading and opening the file. _loadedBundles refers to open bundles only weakly, so
 * somebody else has to hold them. Manifest names the dependencies and has to be set before a new
 * bundle is requested; Reset clears it.
 */
#include "source/Common/Assets/BundleStore.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Assets/AssetFileSystem.h"

namespace Quib {

// Counts openings after the first one. A request whose file fails to open three times ends with
// null.
static constexpr int32_t MAX_LOAD_RETRY = 2;

// The initial content stays open during all resets of the game, because it is on the screen meanwhile.
static std::vector<BundleInfoRef> _staticInitialContentBundles;

// ---- Open bundles

BundleInfo::BundleInfo(std::string name, Engine::Ref<Engine::Bundle> bundle, std::vector<BundleInfoRef> dependencies)
    : BundleName(std::move(name)), Bundle(std::move(bundle)), Dependencies(std::move(dependencies)) {}

void BundleInfo::Close() {
  if (Bundle) Bundle->Unload(true);
}

BundleStore::BundleStore() {
  // The static list outlives the store. Entries whose bundle is gone are dropped, and the others
  // are registered again, so that a request finds them open.
  std::erase_if(_staticInitialContentBundles, [](const BundleInfoRef& bundle) { return !bundle->Bundle; });
  for (const BundleInfoRef& bundle : _staticInitialContentBundles) _loadedBundles[bundle->BundleName] = bundle;
}

BundleInfoRef BundleStore::Find(const std::string& bundleName) const {
  const auto known = _loadedBundles.find(bundleName);
  // Null means either that the name is unknown or that nobody holds the bundle any longer.
  return known == _loadedBundles.end() ? nullptr : known->second.lock();
}

std::vector<BundleEntryRef> BundleStore::WithDependencies(const std::string& bundleName) const {
  std::vector<std::string> names = Manifest->AllDependencies(bundleName);
  names.push_back(bundleName);
  std::vector<BundleEntryRef> entries;
  for (const std::string& name : names) entries.push_back(AssetBundleManager::Instance().FindInCatalog(name));
  // Names that the catalog doesn't list give null and are left out, so the result may be shorter
  // than the list of names, or empty.
  std::erase(entries, nullptr);
  return entries;
}

bool BundleStore::MayNeverArrive(const std::string& bundleName) const {
  return std::ranges::any_of(WithDependencies(bundleName), [](const BundleEntryRef& entry) {
    return AssetBundleQueueManager::Instance().KeepsFailing(*entry);
  });
}

void BundleStore::HandleNewRequest(const std::string& bundleName) const {
  for (const BundleEntryRef& entry : WithDependencies(bundleName)) {
    AssetBundleQueueManager::Instance().HandleNewRequest(*entry);
  }
}

void BundleStore::KeepOpen(const BundleInfoRef& bundle) {
  // The flag is set before the dependencies are visited, so a bundle that several others need
  // enters the list once.
  if (std::exchange(bundle->NeverUnload, true)) return;
  _staticInitialContentBundles.push_back(bundle);
  for (const BundleInfoRef& dependency : bundle->Dependencies) KeepOpen(dependency);
}

// ---- Requests

struct BundleStore::LoadBundleRequest {
  // A request may go back from Opening to Downloading when the file can't be opened.
  enum class EStage {
    Entering,  // until all its dependencies are requested, too
    Locating,  // once they are open
    Downloading,
    Opening,
    Done
  };
  EStage Stage = EStage::Entering;
  std::string BundleName;
  bool AsyncLoad = true;
  std::vector<BundleCallback> WhenLoaded;
  size_t PendingDependencies = 0;
  std::vector<BundleInfoRef> Dependencies;
  int32_t RetryCount = 0;
  std::optional<Engine::Operation<Engine::Ref<Engine::Bundle>>> Request;

  void Complete(const BundleInfoRef& bundle) {
    Stage = EStage::Done;
    // The callbacks are taken out before they run, so a second call reports nothing. If two
    // dependencies fail, the request still tells its callers only once.
    for (const BundleCallback& callback : std::exchange(WhenLoaded, {})) callback(bundle);
  }
};

void BundleStore::Reset() {
  // Requests that are not being opened are dropped without calling their callbacks. An opening
  // under way goes on, so its bundle is unloaded as soon as it arrives; otherwise it would stay
  // open with no owner.
  for (const auto& request : _bundleRequests.TakeAll()) {
    if (request->Stage != LoadBundleRequest::EStage::Opening) continue;
    request->Request->WhenDone([](const Engine::Ref<Engine::Bundle>& bundle) {
      if (bundle) bundle->Unload(true);
    });
  }
  std::erase_if(_loadedBundles, [](const auto& entry) {
    const BundleInfoRef bundle = entry.second.lock();
    if (bundle && bundle->NeverUnload) return false;
    // Closes the bundle even if somebody still holds its BundleInfo.
    if (bundle) bundle->Close();
    return true;
  });
  Manifest = nullptr;
}

// If the bundle is open, the callback runs before this returns. If a request for it is waiting,
// the callback joins that one, whose own asyncLoad stays in force.
void BundleStore::RequestBundleLoad(const std::string& bundleName, bool asyncLoad, const BundleCallback& whenLoaded) {
  if (const BundleInfoRef loaded = Find(bundleName)) {
    whenLoaded(loaded);
    return;
  }
  if (auto known = _bundleRequests.FindWaiting(bundleName)) {
    HandleNewRequest(bundleName);
    known->WhenLoaded.push_back(whenLoaded);
    return;
  }
  auto request = std::make_shared<LoadBundleRequest>();
  BundleEntryRef listed = AssetBundleManager::Instance().FindInCatalog(bundleName);
  request->BundleName = listed ? listed->LocalPath : bundleName;  // files are found by their exact spelling
  request->AsyncLoad = asyncLoad;
  request->WhenLoaded = {whenLoaded};
  // The request has to be entered before its dependencies are, because the check for mutual
  // dependencies finds it through FindWaiting. It is queued after them.
  _bundleRequests.Enter(bundleName, request);
  RequestDependencies(request);
  _bundleRequests.Queue(request);
}

void BundleStore::RequestDependencies(const std::shared_ptr<LoadBundleRequest>& request) {
  for (const std::string& dependency : Manifest->AllDependencies(request->BundleName)) {
    // The two bundles depend on each other. If each one waited for the other, neither would ever open.
    const auto known = _bundleRequests.FindWaiting(dependency);
    if (known && known->Stage == LoadBundleRequest::EStage::Entering) continue;
    // Counted before the call, because the callback runs at once for an open bundle. With one open
    // dependency and one closed, the count goes 1, 0, 1, and back to 0 when the second one opens.
    ++request->PendingDependencies;
    RequestBundleLoad(dependency, request->AsyncLoad, [request, dependency](const BundleInfoRef& bundle) {
      --request->PendingDependencies;
      if (bundle) return request->Dependencies.push_back(bundle);
      Engine::Log::Warning("The bundle " + request->BundleName + " can't be used: " + dependency +
                           " has to be listed with a Status of at least 1, and complete.");
      request->Complete(nullptr);
    });
  }
  // From here on, a bundle that depends on this one waits for it.
  request->Stage = LoadBundleRequest::EStage::Locating;
}

void BundleStore::UpdateBundleLoadRequests() {
  _bundleRequests.ForEachWaiting([this](const std::shared_ptr<LoadBundleRequest>& request) {
    // An error ends only the request that caused it; the others still get their turn.
    try {
      Advance(*request);
    } catch (const Engine::Error&) {
      Engine::Log::WriteException("The bundle " + request->BundleName + " can't be loaded");
      request->Complete(nullptr);
    }
  });
  std::erase_if(_loadedBundles, [](const auto& entry) { return entry.second.expired(); });
}

// Polls an opening, and otherwise waits until no dependency is pending. A request in Downloading
// looks for its file again on each update.
void BundleStore::Advance(LoadBundleRequest& request) {
  if (request.Stage == LoadBundleRequest::EStage::Opening) {
    if (request.Request->IsDone()) FinalizeLoadBundleRequest(request, request.Request->Result());
  } else if (request.PendingDependencies == 0) {
    TryDownloadOrLoadBundleIfExists(request);
  }
}

void BundleStore::TryDownloadOrLoadBundleIfExists(LoadBundleRequest& request) {
  AssetFileSystem& files = AssetBundleManager::Instance().FileSystem();
  auto path = files.ResolveBundlePath(request.BundleName);
  if (!path) {
    // Asks for the download once. Later updates come through here in Downloading and just wait for
    // the path.
    if (request.Stage != LoadBundleRequest::EStage::Downloading) RequestBundleDownload(request, false);
    return;
  }
  // Bundles that ship with the game may be inside its package, not in files of their own.
  bool isDownload = path->starts_with(Engine::Device().DataFolder);
  auto integrity = files.TryGetFileIntegrityFromMap(request.BundleName);
  // A record without a CRC can't be used for opening, and a download may have vanished since it
  // was recorded. In both cases the record is dropped and the file fetched anew.
  if (!integrity || integrity->CRC == 0 || (isDownload && !Engine::Files::Exists(*path))) {
    files.RemoveBundlePathForReDownloadFile(request.BundleName);
    RequestBundleDownload(request, true);
    return;
  }
  request.Stage = LoadBundleRequest::EStage::Opening;
  uint32_t checkSum = isDownload ? integrity->IntegrityCheck : integrity->CRC;  // checked when the file is opened
  if (request.AsyncLoad) {
    request.Request = Engine::Bundle::OpenAsync(*path, checkSum);
  } else {
    FinalizeLoadBundleRequest(request, Engine::Bundle::Open(*path, checkSum));
  }
}

void BundleStore::RequestBundleDownload(LoadBundleRequest& request, bool first) {
  AssetBundleManager& manager = AssetBundleManager::Instance();
  BundleEntryRef listed = manager.FindInCatalog(request.BundleName);
  // Ends the request with null at once, even if retries are left.
  if (!listed || listed->Status == BundleEntry::Statuses::DoNotDownload) {  // it would never arrive
    request.Complete(nullptr);
    return;
  }
  request.Stage = LoadBundleRequest::EStage::Downloading;
  manager.RequestBundle(request.BundleName, false, first);
}

void BundleStore::FinalizeLoadBundleRequest(LoadBundleRequest& request, const Engine::Ref<Engine::Bundle>& bundle) {
  if (bundle) {
    // The new BundleInfo takes over the dependencies, which are thus held as long as it is. It is
    // registered before the callbacks run, so that one of them can request the same bundle and
    // find it open. If no callback keeps it, the next update removes its name.
    auto info = std::make_shared<BundleInfo>(request.BundleName, bundle, std::move(request.Dependencies));
    _loadedBundles[request.BundleName] = info;
    request.Complete(info);
  } else if (request.RetryCount < MAX_LOAD_RETRY) {
    // The dependencies stay in the request, so only this bundle's own file is fetched again.
    ++request.RetryCount;
    AssetBundleManager::Instance().FileSystem().RemoveBundlePathForReDownloadFile(request.BundleName);
    RequestBundleDownload(request, true);
  } else {
    request.Complete(nullptr);
  }
}

}  // namespace Quib
