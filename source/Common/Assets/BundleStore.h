#pragma once

#include "engine/assets/Bundle.h"
#include "source/Common/Assets/BundleEntry.h"
#include "source/Common/Assets/RequestList.h"

namespace Quib {

// An open bundle of content. Whoever shares it keeps it open, and with it those that it depends on.
struct BundleInfo {
  BundleInfo(std::string name, Engine::Ref<Engine::Bundle> bundle,
             std::vector<std::shared_ptr<BundleInfo>> dependencies);
  BundleInfo(const BundleInfo&) = delete;
  ~BundleInfo() { Close(); }
  void Close();  // with everything that came out of it

  const std::string BundleName;
  const Engine::Ref<Engine::Bundle> Bundle;
  const std::vector<std::shared_ptr<BundleInfo>> Dependencies;
  bool NeverUnload = false;
};
using BundleInfoRef = std::shared_ptr<BundleInfo>;

// The open bundles of content, and those on their way: each opens after those that it depends on, and is fetched where
// it isn't on the device. Requests for one bundle share one load.
class BundleStore {
 public:
  using BundleCallback = Engine::Callback<void(const BundleInfoRef&)>;  // none: the bundle can't be had

  BundleStore();                                 // finds the initial content open
  Engine::Ref<Engine::BundleManifest> Manifest;  // before the manifest is set nothing may be requested

  BundleInfoRef Find(const std::string& bundleName) const;  // none: the bundle isn't open
  bool MayNeverCome(const std::string& bundleName) const;   // a download keeps failing, its own or one that it needs
  // Answers at once where it is open already.
  void RequestBundleLoad(const std::string& bundleName, bool asyncLoad, const BundleCallback& whenLoaded);
  void HandleNeed(const std::string& bundleName) const;  // somebody asks again for what is on its way
  void UpdateBundleLoadRequests();
  static void KeepOpen(const BundleInfoRef& bundle);  // for good, whoever resets what
  void Reset();                                       // closes all others, also those that somebody still holds

 private:
  struct LoadBundleRequest;

  std::vector<BundleEntryRef> WithDependencies(const std::string& bundleName) const;  // as they are listed
  void RequestDependencies(const std::shared_ptr<LoadBundleRequest>& request);
  void Advance(LoadBundleRequest& request);
  void TryDownloadOrLoadBundleIfExists(LoadBundleRequest& request);
  static void RequestBundleDownload(LoadBundleRequest& request, bool first);
  void FinalizeLoadBundleRequest(LoadBundleRequest& request, const Engine::Ref<Engine::Bundle>& bundle);

  AnyCaseMap<std::weak_ptr<BundleInfo>> _loadedBundles;
  RequestList<LoadBundleRequest> _bundleRequests;  // each behind those it depends on
};

}  // namespace Quib
