#pragma once

#include "engine/assets/Bundle.h"
#include "source/Common/Assets/BundleEntry.h"
#include "source/Common/Assets/RequestList.h"

namespace Quib {

// An open content bundle. As long as this object is shared, the bundle and those that it depends on stay open, unless
// the store is reset.
struct BundleInfo {
  BundleInfo(std::string name, Engine::Ref<Engine::Bundle> bundle,
             std::vector<std::shared_ptr<BundleInfo>> dependencies);
  BundleInfo(const BundleInfo&) = delete;
  ~BundleInfo() { Close(); }
  void Close();  // unloads everything that was loaded from it

  const std::string BundleName;
  const Engine::Ref<Engine::Bundle> Bundle;
  const std::vector<std::shared_ptr<BundleInfo>> Dependencies;
  bool NeverUnload = false;
};
using BundleInfoRef = std::shared_ptr<BundleInfo>;

// Opens content bundles, each after those that it depends on, and downloads the ones that aren't on the device.
// Requests for the same bundle share one load.
class BundleStore {
 public:
  using BundleCallback = Engine::Callback<void(const BundleInfoRef&)>;  // null if the bundle isn't available

  BundleStore();                                 // the initial content may be open already
  Engine::Ref<Engine::BundleManifest> Manifest;  // must be set before the first request

  BundleInfoRef Find(const std::string& bundleName) const;   // null: the bundle isn't open
  bool MayNeverArrive(const std::string& bundleName) const;  // a download keeps failing, its own or one that it needs
  // Calls back at once if the bundle is open already.
  void RequestBundleLoad(const std::string& bundleName, bool asyncLoad, const BundleCallback& whenLoaded);
  void HandleNewRequest(const std::string& bundleName) const;  // called when a pending bundle is requested again
  void UpdateBundleLoadRequests();
  static void KeepOpen(const BundleInfoRef& bundle);  // forever, even after a reset
  void Reset();                                       // closes all others, even if they are still in use

 private:
  struct LoadBundleRequest;

  std::vector<BundleEntryRef> WithDependencies(const std::string& bundleName) const;  // as they are listed
  void RequestDependencies(const std::shared_ptr<LoadBundleRequest>& request);
  void Advance(LoadBundleRequest& request);
  void TryDownloadOrLoadBundleIfExists(LoadBundleRequest& request);
  static void RequestBundleDownload(LoadBundleRequest& request, bool first);
  void FinalizeLoadBundleRequest(LoadBundleRequest& request, const Engine::Ref<Engine::Bundle>& bundle);

  CaseInsensitiveMap<std::weak_ptr<BundleInfo>> _loadedBundles;
  RequestList<LoadBundleRequest> _bundleRequests;  // each after those it depends on
};

}  // namespace Quib
