#pragma once

#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/AssetFileSystem.h"
#include "source/Common/Assets/DataBundle.h"
#include "source/Common/Assets/RequestList.h"

namespace Quib {

// The game's access to the bundles of its content: which are there, and how to get the others.
struct IAssetBundleManager {
  virtual ~IAssetBundleManager() = default;
  virtual Engine::Event<>& OnBlockingContentDownloaded() = 0;
  virtual Engine::Event<>& OnInitialContentDownloaded() = 0;  // also when there is none to fetch
  virtual AssetFileSystem& FileSystem() = 0;
  virtual bool IsInitialized() const = 0;
  virtual bool Contains(const std::string& bundlePath) const = 0;  // the bundle is on the device
  virtual bool ContainsBlocker() const = 0;                        // a caller waits for a bundle that isn't there yet
  virtual bool ContainsInitialContent() const = 0;                 // some of the content isn't there yet
  virtual bool ShouldDisplayDownloadDisclosurePopup() = 0;

  // Bytes, as the queues count them
  virtual int64_t GetBackgroundContentTotalDownloadedSize() const = 0;
  virtual Engine::Routine DownloadDialogRoutine(float totalDownloadSize) = 0;  // tells the player how much will come
  virtual int64_t GetBlockingContentCurrentDownloadedSize() const = 0;
  virtual int64_t GetBlockingContentTotalDownloadSize() const = 0;
  virtual int64_t GetInitialContentCurrentDownloadedSize() const = 0;
  virtual int64_t GetInitialContentTotalDownloadSize() const = 0;

  // blocker: somebody waits for it. A name that no list has: nothing.
  virtual void RequestBundle(const std::string& bundleName, bool blocker, bool highPriorityToBeDownloaded) = 0;
  virtual void Reset() = 0;                  // for a new start of the game
  virtual void Stop() = 0;                   // for an error screen
  virtual void UpdateAvailableAssets() = 0;  // brings the device in line with the lists of bundles
  virtual void TryDownloadingInitialContent() = 0;
  // None: the bundle can't be opened, and the player knows.
  virtual Engine::Ref<Engine::Bundle> GetOrLoadSkillBundle() = 0;
  virtual Engine::Ref<Engine::Bundle> GetOrLoadStatsBundle() = 0;
};

class AssetBundleManager : public Engine::Object,
                           public IAssetBundleManager,
                           public Morvent::Singleton<AssetBundleManager> {
 public:
  static constexpr const char* ApprovedBundleDownloadKey = "approvedBundleDownload";  // in the plain preferences
  // What the player has answered to the size of the downloads.
  NESTED_ENUM(EDiscloseSizePopupState, Seen = -1, Accepted = 0, DontShowAgain = 1);

  Engine::Event<>& OnBlockingContentDownloaded() override { return _onBlockingContentDownloaded; }
  Engine::Event<>& OnInitialContentDownloaded() override { return _onInitialContentDownloaded; }
  AssetFileSystem& FileSystem() override { return *_fileSystem; }
  bool IsInitialized() const override { return _fileSystem->IsInitialized(); }
  bool Contains(const std::string& bundlePath) const override { return _fileSystem->HasIntegrityChecks(bundlePath); }
  BundleEntryRef FindInCatalog(const std::string& bundleName) const;  // in any letter case; none: no list has it
  bool ContainsBlocker() const override;
  bool ContainsInitialContent() const override;

  int64_t GetInitialContentTotalDownloadSize() const override;
  int64_t GetInitialContentCurrentDownloadedSize() const override;
  int64_t GetBlockingContentTotalDownloadSize() const override;
  int64_t GetBlockingContentCurrentDownloadedSize() const override;
  int64_t GetBackgroundContentTotalDownloadedSize() const override;
  int64_t GetBackgroundCurrentDownloadedSize() const;
  int64_t GetOptionalContentTotalDownloadedSize() const;
  int64_t GetOptionalContentCurrentDownloadedSize() const;
  int64_t GetTotalDownloadedSize() const;  // of all queues
  int64_t GetCurrentDownloadSize() const;

  void UpdateAvailableAssets() override;
  void HandleContent(std::vector<BundleEntryRef> bundleEntriesCatalog);
  static bool DownloadQueueComparer(const BundleEntryRef& x, const BundleEntryRef& y);  // x is fetched before y
  void TryDownloadingInitialContent() override;
  void RequestBundle(const std::string& bundleName, bool blocker, bool highPriorityToBeDownloaded) override;
  void Reset() override;
  void Stop() override;

  bool ShouldDisplayDownloadDisclosurePopup() override;
  static bool CanShowDisclosurePopup();  // not while the game loads, nor over another question
  static Engine::Routine DisplayDownloadDisclosurePopup();
  Engine::Routine DownloadDialogRoutine(float totalDownloadSize) override;

  // The data of the battle rules; open until a new version has come.
  Engine::Ref<Engine::Bundle> GetOrLoadStatsBundle() override { return _statsBundle.GetOrLoad(); }
  Engine::Ref<Engine::Bundle> GetOrLoadSkillBundle() override { return _skillBundle.GetOrLoad(); }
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
  bool _downloadSizePopupShown = false;  // and confirmed, in this run
  Engine::Event<> _onInitialContentDownloaded, _onBlockingContentDownloaded;
};

}  // namespace Quib
