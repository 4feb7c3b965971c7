#pragma once

#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Common/Assets/DataBundle.h"
#include "source/Common/Assets/RequestList.h"

namespace Quib {

// The game's access to the bundles of its content: which are there, and how to get the others.
class AssetBundleManager : public Engine::Object, public Morvent::Singleton<AssetBundleManager> {
 public:
  Engine::Event<>& OnBlockingContentDownloaded() { return _onBlockingContentDownloaded; }
  // Also if there is none to fetch.
  Engine::Event<>& OnInitialContentDownloaded() { return _onInitialContentDownloaded; }
  Engine::Event<> OnRequestWhilePaused;  // somebody wants a bundle, but the downloads pause

  AssetFileSystem& FileSystem() { return *_fileSystem; }
  bool IsInitialized() const { return _fileSystem->IsInitialized(); }
  bool Contains(const std::string& bundlePath) const { return _fileSystem->HasIntegrityChecks(bundlePath); }
  BundleEntryRef FindInCatalog(const std::string& bundleName) const;  // in any letter case; none: no list has it
  bool ContainsBlocker() const;         // a caller waits for a bundle that isn't there yet
  bool ContainsInitialContent() const;  // some of the content isn't there yet

  // Bytes, as the queues count them
  int64_t GetInitialContentTotalDownloadSize() const;
  int64_t GetInitialContentCurrentDownloadedSize() const;
  int64_t GetBlockingContentTotalDownloadSize() const;
  int64_t GetBlockingContentCurrentDownloadedSize() const;
  int64_t GetBackgroundContentTotalDownloadedSize() const;
  int64_t GetBackgroundCurrentDownloadedSize() const;
  int64_t GetOptionalContentTotalDownloadedSize() const;
  int64_t GetOptionalContentCurrentDownloadedSize() const;
  int64_t GetTotalDownloadedSize() const;  // of all queues
  int64_t GetCurrentDownloadSize() const;

  void UpdateAvailableAssets();  // brings the device in line with the lists of bundles
  void HandleContent(std::vector<BundleEntryRef> bundleEntriesCatalog);
  static bool DownloadQueueComparer(const BundleEntryRef& x, const BundleEntryRef& y);  // x is fetched before y
  void TryDownloadingInitialContent();
  // blocker: somebody waits for it. A name that no list has: nothing.
  void RequestBundle(const std::string& bundleName, bool blocker, bool highPriorityToBeDownloaded);
  void Reset();  // for a new start of the game
  void Stop();   // for an error screen

  // The data of the battle rules; open until a new version has come. None: it can't be opened, and the player knows.
  Engine::Ref<Engine::Bundle> GetOrLoadStatsBundle() { return _statsBundle.GetOrLoad(); }
  Engine::Ref<Engine::Bundle> GetOrLoadSkillBundle() { return _skillBundle.GetOrLoad(); }
  void GetOrLoadSkillBundleAsync(DataBundle::BundleCallback onComplete) {  // answers once
    _skillBundle.GetOrLoadAsync(std::move(onComplete));
  }
  void UnloadStatsBundle() { _statsBundle.Unload(); }
  void UnloadSkillBundle() { _skillBundle.Unload(); }

  // Content is damaged: the player is told, and the game starts anew.
  static void SendErrorMessageRequestReset();

 private:
  friend Morvent::Singleton<AssetBundleManager>;

  AssetBundleManager();
  void OnDownloadComplete(const BundleEntryRef& bundleEntry);
  void OnDownloadFailed(const BundleEntryRef& bundleEntry, const std::string& errorMessage, bool isDiskFull);
  void OnInitialContentDone() { _onInitialContentDownloaded.Raise(); }
  void OnBlockingContentDone() { _onBlockingContentDownloaded.Raise(); }
  Engine::Routine UpdateFileIntegrityCheck(BundleEntryRef bundleEntry, int32_t attempts, float intervalInSecs);
  bool IsOutdated(const BundleEntry& bundleEntry) const;

  Engine::Owned<AssetFileSystem> _fileSystem;
  AnyCaseMap<BundleEntryRef> _catalog;
  DataBundle _statsBundle, _skillBundle;
  Engine::Event<> _onInitialContentDownloaded, _onBlockingContentDownloaded;
};

}  // namespace Quib
