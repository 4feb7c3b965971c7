#pragma once

#include "engine/net/WebRequest.h"
#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/AssetBundleQueue.h"
#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

// A bundle on its way.
struct AssetBundleQueueRequestOperation {
  BundleEntryRef Entry;
  // The queue from which the bundle was taken; null: before a reset, so that nobody waits for it any more.
  AssetBundleQueue* Queue;
  Engine::WebRequest Request;
  bool IsNeeded = false;  // it has failed, and somebody has asked for it again since

  Engine::Operation<Engine::WebReply> SendWebRequest();             // the file appears when it is complete
  static std::string GetBundleUrl(const BundleEntry& bundleEntry);  // below the address of the list that has it
};

// Fetches bundles from the content server, each into its file. What fails is tried again, for ever. A reset of the game
// ends the frame driver's routines, but not the downloads that are on their way.
class AssetBundleQueueManager : public Engine::Object, public Morvent::Singleton<AssetBundleQueueManager> {
 public:
  static constexpr int32_t MAX_RETRIES_BEFORE_DEPRIORITIZE = 3;
  static constexpr float FAILED_BUNDLE_RETRY_TIME_IN_SECONDS = 10;
  static constexpr int32_t MAX_SIMULTANEOUS_DOWNLOADS_HIGH_END = 10, MAX_SIMULTANEOUS_DOWNLOADS_LOW_END = 2;

  // Served in this order: initial, blocking, optional, background.
  AssetBundleQueue InitialContent, BlockingContent, BackgroundContent, OptionalContent;

  Engine::Event<const BundleEntryRef&> OnDownloadComplete, OnBundleQueued;
  Engine::Event<const BundleEntryRef&, const std::string& /*errorMessage*/, bool /*isDiskFull*/> OnDownloadFailed;
  // Once each time that nothing of a queue is left to fetch, after OnDownloadComplete of the last one. The first
  // download of all also ends the queues that never held anything.
  Engine::Event<> OnInitialContentDone, OnBlockingContentDone, OnBackgroundContentDone, OnOptionalContentDone;

  // Puts it where it belongs by its status; one that waits already moves up. blocker: somebody waits for it.
  void QueueDownload(const BundleEntryRef& bundleEntry, bool blocker, bool addAsFirst);
  void RetryDownload(const BundleEntryRef& bundleEntry, bool addAsFirst);
  // Somebody asks for it again: if it keeps failing, its next attempt comes soon.
  void HandleNeed(const BundleEntry& bundleEntry);
  void PauseDownloads() { _isPaused = true; }  // what is on its way comes to its end
  void ResumeDownloads() { _isPaused = false; }
  bool IsPaused() const { return _isPaused; }
  void Reset();  // empty queues, no pause; what is on its way comes to its end, and isn't tried again

  int32_t ActiveRequestsCount() const { return int32_t(_activeRequests.size()); }
  int32_t EnqueuedBundlesCount() const;
  bool HasEnqueuedBundle() const { return EnqueuedBundlesCount() > 0; }
  bool CanStartNextDownload() const { return ActiveRequestsCount() < _maxSimultaneousDownloadsCount; }
  // Nothing waits or is on its way. What keeps failing doesn't count until it is tried again.
  bool IsFinished(const AssetBundleQueue& queue) const;
  // Of all bundles, those on their way and those that broke off, too: it grows as long as something comes in.
  int64_t ReceivedBytes() const;
  bool KeepsFailing(const BundleEntry& bundleEntry) const;  // it may never come: whoever can do without it should
  void ResetWaitingTime() { _fibonacciBackoff.Reset(); }

  void RequestUnloadAssets();  // frees the assets that nobody uses any more
  bool WaitingToUnloadAssets() const { return _waitingToUnloadAssets; }

  static bool UseHighSpeedDownloads() { return false; }  // the platform has none
  static void SetUseHighSpeedDownloads(bool) {}

  void NotifyInitialContentDone() { OnInitialContentDone.Raise(); }
  void NotifyBlockingContentDone() { OnBlockingContentDone.Raise(); }
  void NotifyBackgroundContentDone() { OnBackgroundContentDone.Raise(); }
  void NotifyOptionalContentDone() { OnOptionalContentDone.Raise(); }
  void NotifySuccess(const BundleEntryRef& entry) { OnDownloadComplete.Raise(entry); }
  void NotifyError(const BundleEntryRef& entry, const std::string& errorMessage, bool isDiskFull) {
    OnDownloadFailed.Raise(entry, errorMessage, isDiskFull);
  }

 private:
  friend Morvent::Singleton<AssetBundleQueueManager>;
  using DownloadRef = std::shared_ptr<AssetBundleQueueRequestOperation>;
  using DownloadList = std::vector<DownloadRef>;

  AssetBundleQueueManager();
  AssetBundleQueue* QueueFor(const BundleEntry& bundleEntry, bool wasWaiting);
  bool RemoveFromQueues(const BundleEntry& bundleEntry);
  bool IsOnItsWay(const BundleEntry& bundleEntry, AssetBundleQueue& queue);
  void ExecuteNextQueueOperation();
  DownloadRef TryGetNextDownloadFromQueues();
  Engine::Routine ExecuteQueuedOperation(DownloadRef download);
  void OnWebAsyncOperationComplete(const DownloadRef& download, const Engine::WebReply& reply, bool isIntact);
  void NotifyFinishedQueues();
  void OnError(const DownloadRef& download, const std::string& errorMessage, bool isDiskFull);
  void TryAgain(const DownloadRef& download);
  Engine::Routine RetryLater(DownloadRef download);
  Engine::Routine WaitForBackoff();

  const int32_t _maxSimultaneousDownloadsCount;
  DownloadList _activeRequests, _delayedRetries;
  std::unordered_map<std::string, int32_t> _failedBundleCountDictionary;  // failures in a row, by name
  FibonacciBackoff _fibonacciBackoff;
  int64_t _bytesOfEnded = 0;
  bool _isPaused = false, _waitingForBackoff = false, _waitingToUnloadAssets = false;
};

}  // namespace Quib
