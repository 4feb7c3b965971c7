#include "source/Common/Assets/AssetBundleQueueManager.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/Frames/EventProxy.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Content/OnlineBundleContentManager.h"
#include "source/Common/Content/OnlineTutorialContentManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Util/DeviceUtility.h"

namespace Quib {

using Morvent::EventProxy;

AssetBundleQueueManager::AssetBundleQueueManager()
    : _maxSimultaneousDownloadsCount(DeviceUtility::IsLowEndDevice() ? MAX_SIMULTANEOUS_DOWNLOADS_LOW_END
                                                                     : MAX_SIMULTANEOUS_DOWNLOADS_HIGH_END) {
  _fibonacciBackoff.SetMaximumWaitingTime(8);  // all others wait, too
  EventProxy::OnUpdate.AddListener(Engine::Bind<&AssetBundleQueueManager::ExecuteNextQueueOperation>(this));
}

void AssetBundleQueueManager::Reset() {
  ResumeDownloads();
  ResetWaitingTime();
  _delayedRetries.clear();
  for (const DownloadRef& download : _activeRequests) download->Queue = nullptr;
  for (auto* queue : {&InitialContent, &BlockingContent, &BackgroundContent, &OptionalContent}) queue->Reset();
}

int32_t AssetBundleQueueManager::EnqueuedBundlesCount() const {
  return InitialContent.Count() + BlockingContent.Count() + BackgroundContent.Count() + OptionalContent.Count();
}

bool AssetBundleQueueManager::IsFinished(const AssetBundleQueue& queue) const {
  return queue.IsEmpty() &&
         std::ranges::none_of(_activeRequests, [&](const auto& download) { return download->Queue == &queue; });
}

int64_t AssetBundleQueueManager::ReceivedBytes() const {
  int64_t bytes = _bytesOfEnded;
  for (const DownloadRef& download : _activeRequests) bytes += download->Request.DownloadedBytes();
  return bytes;
}

// ---- Queues

void AssetBundleQueueManager::QueueDownload(const BundleEntryRef& bundleEntry, bool blocker, bool addAsFirst) {
  if (!bundleEntry) return;
  bool wasWaiting = RemoveFromQueues(*bundleEntry);
  bundleEntry->ContainsBlocker = blocker;
  AssetBundleQueue* queue = QueueFor(*bundleEntry, wasWaiting);
  if (!queue || JoinDownload(*bundleEntry, *queue)) return;
  bool isInitial = queue == &InitialContent;
  queue->AddToQueue(bundleEntry, addAsFirst || (wasWaiting && !isInitial));
  OnBundleQueued.Raise(bundleEntry);
}

void AssetBundleQueueManager::RetryDownload(const BundleEntryRef& bundleEntry, bool addAsFirst) {
  QueueDownload(bundleEntry, bundleEntry->ContainsBlocker, addAsFirst);
}

bool AssetBundleQueueManager::RemoveFromQueues(const BundleEntry& bundleEntry) {
  bool wasWaiting = false;
  for (auto* queue : {&InitialContent, &BlockingContent, &BackgroundContent, &OptionalContent}) {
    wasWaiting |= queue->RemoveFromQueue(bundleEntry);
  }
  std::erase_if(_delayedRetries, [&](const auto& retry) { return retry->Entry->LocalPath == bundleEntry.LocalPath; });
  return wasWaiting;
}

AssetBundleQueue* AssetBundleQueueManager::QueueFor(const BundleEntry& bundleEntry, bool wasWaiting) {
  bool isBlocker = bundleEntry.ContainsBlocker;
  switch (bundleEntry.Status) {
    case BundleEntry::Statuses::InitialContent:
      return &InitialContent;
    case BundleEntry::Statuses::MandatoryContent:
      return isBlocker ? &BlockingContent : &BackgroundContent;
    case BundleEntry::Statuses::OptionalContent:
      if (isBlocker) return &BlockingContent;
      return wasWaiting ? &BackgroundContent : &OptionalContent;
    default:
      return nullptr;
  }
}

// Prevents two downloads of the same bundle at once. If this version is being downloaded already, assigns that download
// to `queue` and returns true. Cancels the download of another version.
bool AssetBundleQueueManager::JoinDownload(const BundleEntry& bundleEntry, AssetBundleQueue& queue) {
  auto download = std::find_if(_activeRequests.begin(), _activeRequests.end(), [&](const DownloadRef& active) {
    return active->Entry->LocalPath == bundleEntry.LocalPath;
  });
  if (download == _activeRequests.end()) return false;
  if (*(*download)->Entry == bundleEntry) {
    (*download)->Entry->ContainsBlocker = bundleEntry.ContainsBlocker;
    (*download)->Queue = &queue;
    return true;
  }
  (*download)->Request.Abort();
  _activeRequests.erase(download);
  return false;
}

// ---- Downloads

void AssetBundleQueueManager::ExecuteNextQueueOperation() {
  if (_isPaused || _waitingForBackoff || !CanStartNextDownload() || !ConnectionStatus::HasConnection()) return;
  if (DownloadRef next = TryGetNextDownloadFromQueues()) Engine::Routines::Start(ExecuteQueuedOperation(next));
}

AssetBundleQueueManager::DownloadRef AssetBundleQueueManager::TryGetNextDownloadFromQueues() {
  for (auto* queue : {&InitialContent, &BlockingContent, &OptionalContent, &BackgroundContent}) {
    if (queue->IsEmpty()) continue;
    return std::make_shared<AssetBundleQueueRequestOperation>(queue->GetNextBundleEntry(), queue);
  }
  return nullptr;
}

std::string AssetBundleQueueRequestOperation::GetBundleUrl(const BundleEntry& bundleEntry) {
  const auto& content = QuibStaticContentManager::Instance();
  Engine::Ref<OnlineBundleContentManager> list;
  switch (bundleEntry.Type) {
    case BundleEntry::Types::SkillsBundles:
      list = content.GetManager<OnlineVadovSkillContentManager>();
      break;
    case BundleEntry::Types::StatsBundles:
      list = content.GetManager<OnlineVadovStatsContentManager>();
      break;
    case BundleEntry::Types::FtueBundles:
      list = content.GetManager<OnlineTutorialContentManager>();
      break;
    default:
      list = content.GetManager<OnlineBundleContentManager>();
  }
  return Engine::EscapeUrl(list->BundleBaseUrl() + "/" + bundleEntry.LocalPath, true);
}

Engine::Operation<Engine::WebReply> AssetBundleQueueRequestOperation::SendWebRequest() {
  Request.Url = GetBundleUrl(*Entry);
  Request.File = Entry->DownloadPath();
  Request.StallSeconds = ContentStallSeconds;
  Request.MaxBytes = 2 * int64_t(Entry->Size) + (1 << 20);  // otherwise an endless response would fill the disk
  return Request.Send();
}

Engine::Routine AssetBundleQueueManager::ExecuteQueuedOperation(DownloadRef download) {
  Engine::Operation<Engine::WebReply> request = download->SendWebRequest();
  _activeRequests.push_back(download);
  Engine::WebReply reply = co_await request;
  bool isIntact = co_await Engine::RunInBackground(
      [entry = *download->Entry] { return AssetFileSystem::CheckBundleIntegrity(entry); });
  if (std::erase(_activeRequests, download) > 0) OnWebAsyncOperationComplete(download, reply, isIntact);
}

static void LeaveBreadcrumb(const std::string& message) {
  Engine::Log::Warning(message);
  auto reporter = Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi;
  if (reporter) reporter->Log(message);
}

void AssetBundleQueueManager::OnWebAsyncOperationComplete(const DownloadRef& download, const Engine::WebReply& reply,
                                                          bool isIntact) {
  const BundleEntryRef& entry = download->Entry;
  const bool isErrorPage = reply.Result == Engine::WebResult::ProtocolError;
  if (!isErrorPage) _bytesOfEnded += download->Request.DownloadedBytes();
  if (reply.Result != Engine::WebResult::Success) {
    LeaveBreadcrumb("Bundle download error '" + reply.Error + "' - Bundle:" + entry->LocalPath);
  }
  if (!isIntact) {  // also if there is no file
    if (reply.Result == Engine::WebResult::Success) {
      LeaveBreadcrumb(download->Request.Url +
                      " isn't as listed. Its list has to contain its CRC-32 as IntegrityCheck and as CRC.");
    }
    AssetBundleManager::Instance().FileSystem().RemoveBundlePathForReDownloadFile(entry->LocalPath);
    return OnError(download, "Integrity check failed. " + reply.Error, AssetFileSystem::IsDiskFull(reply.FileProblem));
  }
  if (reply.Result != Engine::WebResult::Success) return OnError(download, reply.Error, false);
  _failedBundleCountDictionary.erase(entry->LocalPath);
  _fibonacciBackoff.Reset();
  OnDownloadComplete.Raise(entry);
  if (download->Queue) NotifyFinishedQueues();
}

void AssetBundleQueueManager::NotifyFinishedQueues() {
  for (auto [queue, done] :
       {std::pair{&InitialContent, &OnInitialContentDone}, std::pair{&BlockingContent, &OnBlockingContentDone},
        std::pair{&BackgroundContent, &OnBackgroundContentDone}, std::pair{&OptionalContent, &OnOptionalContentDone}}) {
    if (queue->IsDone || !IsFinished(*queue)) continue;
    queue->IsDone = true;
    done->Raise();
  }
}

// ---- Failures: two more tries soon, then one every ten seconds behind all others, of large files less often

void AssetBundleQueueManager::OnError(const DownloadRef& download, const std::string& errorMessage, bool isDiskFull) {
  if (download->Queue) TryAgain(download);
  OnDownloadFailed.Raise(download->Entry, errorMessage, isDiskFull);
}

void AssetBundleQueueManager::TryAgain(const DownloadRef& download) {
  int32_t& failures = _failedBundleCountDictionary[download->Entry->LocalPath];
  failures = std::min(failures + 1, MAX_RETRIES_BEFORE_DEPRIORITIZE);
  if (failures < MAX_RETRIES_BEFORE_DEPRIORITIZE) {
    RetryDownload(download->Entry, true);
    if (!_waitingForBackoff) Engine::Routines::Start(WaitForBackoff());
  } else {
    Engine::Routines::Start(RetryLater(download));
    NotifyFinishedQueues();  // a queue counts as finished without the bundles that may never arrive
  }
}

bool AssetBundleQueueManager::KeepsFailing(const BundleEntry& bundleEntry) const {
  const auto failures = _failedBundleCountDictionary.find(bundleEntry.LocalPath);
  return failures != _failedBundleCountDictionary.end() && failures->second >= MAX_RETRIES_BEFORE_DEPRIORITIZE;
}

Engine::Routine AssetBundleQueueManager::WaitForBackoff() {
  _waitingForBackoff = true;
  float seconds = _fibonacciBackoff.CurrentWaitingTime();
  _fibonacciBackoff.IncrementWaitingTime();
  co_await Engine::Seconds(seconds);
  _waitingForBackoff = false;
}

Engine::Routine AssetBundleQueueManager::RetryLater(DownloadRef download) {
  static constexpr double maxBytesPerSecond = 10'000;  // limits the mobile data that failed downloads use
  _delayedRetries.push_back(download);
  const double end = Engine::Time::Now() + double(download->Request.DownloadedBytes()) / maxBytesPerSecond;
  co_await Engine::Seconds(FAILED_BUNDLE_RETRY_TIME_IN_SECONDS);
  co_await Engine::Until([download, end] { return download->IsNeeded || Engine::Time::Now() >= end; });
  if (std::erase(_delayedRetries, download) > 0) RetryDownload(download->Entry, false);
}

void AssetBundleQueueManager::HandleNewRequest(const BundleEntry& bundleEntry) {
  for (const DownloadRef& retry : _delayedRetries) retry->IsNeeded |= retry->Entry->LocalPath == bundleEntry.LocalPath;
}

// ---- Memory

void AssetBundleQueueManager::RequestUnloadAssets() {
  if (_waitingToUnloadAssets) return;
  _waitingToUnloadAssets = true;
  Engine::Resources::ReleaseUnused().WhenDone(Engine::Bind(this, [this](bool) { _waitingToUnloadAssets = false; }));
}

}  // namespace Quib
