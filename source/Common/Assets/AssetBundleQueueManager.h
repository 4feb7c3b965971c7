#pragma once

#include "engine/net/WebRequest.h"
#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/AssetBundleQueue.h"
#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

// A bundle that is being downloaded.
struct AssetBundleQueueRequestOperation {
  BundleEntryRef Entry;
  // The queue from which the bundle was taken. Null if that was before a reset, so nothing waits for it any more.
  AssetBundleQueue* Queue;
  Engine::WebRequest Request;
  bool IsNeeded = false;  // it has failed, and was requested again since

  Engine::Operation<Engine::WebReply> SendWebRequest();             // the file appears when it is complete
  static std::string GetBundleUrl(const BundleEntry& bundleEntry);  // below the address of the list that has it
};

// Downloads bundles from the content server, each into its own file. Retries failed downloads forever. A reset of the
// game ends the frame driver's routines, but not the downloads in progress.
class AssetBundleQueueManager : public Engine::Object, public Morvent::Singleton<AssetBundleQueueManager> {
 public:
  static constexpr int32_t MAX_RETRIES_BEFORE_DEPRIORITIZE = 3;
  static constexpr float FAILED_BUNDLE_RETRY_TIME_IN_SECONDS = 10;
  static constexpr int32_t MAX_SIMULTANEOUS_DOWNLOADS_HIGH_END = 10, MAX_SIMULTANEOUS_DOWNLOADS_LOW_END = 2;

  // Served in this order: initial, blocking, optional, background.
  AssetBundleQueue InitialContent, BlockingContent, BackgroundContent, OptionalContent;

  Engine::Event<const BundleEntryRef&> OnDownloadComplete, OnBundleQueued;
  Engine::Event<const BundleEntryRef&, const std::string& /*errorMessage*/, bool /*isDiskFull*/> OnDownloadFailed;
  // Raised when a queue has nothing left to download: after OnDownloadComplete of its last bundle, or when that bundle
  // keeps failing. The first completed download after a start or Reset also raises the events of all empty queues.
  Engine::Event<> OnInitialContentDone, OnBlockingContentDone, OnBackgroundContentDone, OnOptionalContentDone;

  // Adds the bundle to the queue for its status: at the front with addAsFirst, or if it was already queued and isn't
  // initial content. blocker: a caller waits for it.
  void QueueDownload(const BundleEntryRef& bundleEntry, bool blocker, bool addAsFirst);
  void RetryDownload(const BundleEntryRef& bundleEntry, bool addAsFirst);
  // Called when a bundle is requested again: if its download keeps failing, the next attempt comes soon.
  void HandleNewRequest(const BundleEntry& bundleEntry);
  void PauseDownloads() { _isPaused = true; }  // downloads in progress are completed
  void ResumeDownloads() { _isPaused = false; }
  bool IsPaused() const { return _isPaused; }
  void Reset();  // empties the queues and ends the pause; downloads in progress are completed, but not retried

  int32_t ActiveRequestsCount() const { return int32_t(_activeRequests.size()); }
  int32_t EnqueuedBundlesCount() const;
  bool HasEnqueuedBundle() const { return EnqueuedBundlesCount() > 0; }
  bool CanStartNextDownload() const { return ActiveRequestsCount() < _maxSimultaneousDownloadsCount; }
  // True if nothing is queued or being downloaded. A bundle that keeps failing doesn't count until its next attempt.
  bool IsFinished(const AssetBundleQueue& queue) const;
  // Counts all bundles, including those in progress and interrupted ones: it grows as long as data arrives.
  int64_t ReceivedBytes() const;
  bool KeepsFailing(const BundleEntry& bundleEntry) const;  // it may never arrive, so go on without it if possible
  void ResetWaitingTime() { _fibonacciBackoff.Reset(); }

  void RequestUnloadAssets();  // frees the assets that are no longer used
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
  bool JoinDownload(const BundleEntry& bundleEntry, AssetBundleQueue& queue);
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
