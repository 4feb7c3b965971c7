#pragma once

#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Common/Assets/DataBundle.h"
#include "source/Common/Assets/RequestList.h"

namespace Quib {

// The game's access to its content bundles: tells which are on the device, and downloads the others.
class AssetBundleManager : public Engine::Object, public Morvent::Singleton<AssetBundleManager> {
 public:
  Engine::Event<>& OnBlockingContentDownloaded() { return _onBlockingContentDownloaded; }
  // Also raised if there is nothing to download.
  Engine::Event<>& OnInitialContentDownloaded() { return _onInitialContentDownloaded; }
  Engine::Event<> OnRequestWhilePaused;  // a bundle was requested while downloads are paused

  AssetFileSystem& FileSystem() { return *_fileSystem; }
  bool IsInitialized() const { return _fileSystem->IsInitialized(); }
  bool Contains(const std::string& bundlePath) const { return _fileSystem->HasIntegrityChecks(bundlePath); }
  BundleEntryRef FindInCatalog(const std::string& bundleName) const;  // in any letter case; null if it is in no list
  bool ContainsBlocker() const;         // a caller waits for a bundle that isn't there yet
  bool ContainsInitialContent() const;  // some of the content isn't there yet

  // In bytes. "Total" counts all bundles that were queued, "Current" those whose download has begun, even in names with
  // "Downloaded".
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

  void UpdateAvailableAssets();  // updates the device to match the lists of bundles
  void HandleContent(std::vector<BundleEntryRef> bundleEntriesCatalog);
  static bool DownloadQueueComparer(const BundleEntryRef& x, const BundleEntryRef& y);  // true: downloads x before y
  void TryDownloadingInitialContent();
  // blocker: a caller waits for it. Ignores a name that is in no list.
  void RequestBundle(const std::string& bundleName, bool blocker, bool highPriorityToBeDownloaded);
  void Reset();  // for a new start of the game
  void Stop();   // for an error screen

  // The data of the battle rules. Stays open until a new version arrives or the game restarts. Null if it can't be
  // opened; if it was downloaded, the player then sees an error.
  Engine::Ref<Engine::Bundle> GetOrLoadStatsBundle() { return _statsBundle.GetOrLoad(); }
  Engine::Ref<Engine::Bundle> GetOrLoadSkillBundle() { return _skillBundle.GetOrLoad(); }
  void GetOrLoadSkillBundleAsync(DataBundle::BundleCallback onComplete) {  // calls back once
    _skillBundle.GetOrLoadAsync(std::move(onComplete));
  }
  void UnloadStatsBundle() { _statsBundle.Unload(); }
  void UnloadSkillBundle() { _skillBundle.Unload(); }

  // For damaged content: tells the player, and restarts the game.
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
  CaseInsensitiveMap<BundleEntryRef> _catalog;
  DataBundle _statsBundle, _skillBundle;
  Engine::Event<> _onInitialContentDownloaded, _onBlockingContentDownloaded;
};

}  // namespace Quib
