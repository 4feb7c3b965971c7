/*
 * Turns the lists of bundles into downloads and keeps the file system in step with what arrives.
 * UpdateAvailableAssets reads the lists, and HandleContent makes them the catalog and queues what
 * has to be on the device early; everything else waits for a RequestBundle by name. The shared
 * download queue reports back through the handlers bound in the constructor, where a finished file
 * is checked against the present catalog and then registered with the file system, or requested
 * once more. Reset and Stop empty the catalog, so names are found again only after the next
 * HandleContent.
 */
#include "source/Common/Assets/AssetBundleManager.h"

#include <algorithm>
#include <unordered_set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/error_codes.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleLoaderV2.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Assets/InitialContentDownloadDebugger.h"
#include "source/Common/Content/OnlineBundleContentManager.h"
#include "source/Common/Content/OnlineTutorialContentManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Errors/ErrorHandlerMapping.h"

namespace Quib {

using Types = BundleEntry::Types;
using Statuses = BundleEntry::Statuses;
using Priorities = BundleEntry::Priorities;

// A file may take a moment to appear.
static constexpr int32_t _addFileAttempts = 5;
// With 5 attempts and 1 second after each failure, a file has about 5 seconds to appear.
static constexpr float _addFileAttemptIntervalInSecs = 1;

static AssetBundleQueueManager& Queue() { return AssetBundleQueueManager::Instance(); }

// Both data bundles take a reference to the file system, so _fileSystem has to stay declared
// before them in the class: members are built in the order of declaration and destroyed in
// reverse.
AssetBundleManager::AssetBundleManager()
    : _fileSystem(Engine::MakeOwned<AssetFileSystem>()),
      _statsBundle(*_fileSystem, AssetBundlePaths::STATS_ASSETS_FOLDER_NAME, AssetBundlePaths::STATS_BUNDLE_PATH,
                   "Fail to load stats bundle {0}"),
      _skillBundle(*_fileSystem, AssetBundlePaths::SKILLS_ASSETS_FOLDER_NAME, AssetBundlePaths::SKILLS_BUNDLE_PATH,
                   "Fail to load skill bundle {0}") {
  Queue().OnDownloadComplete.Add(Engine::Bind<&AssetBundleManager::OnDownloadComplete>(this));
  Queue().OnDownloadFailed.Add(Engine::Bind<&AssetBundleManager::OnDownloadFailed>(this));
  Queue().OnInitialContentDone.Add(Engine::Bind<&AssetBundleManager::OnInitialContentDone>(this));
  Queue().OnBlockingContentDone.Add(Engine::Bind<&AssetBundleManager::OnBlockingContentDone>(this));
}

// Unlike Stop, this also closes the stats and skill bundles, so the next GetOrLoad opens them
// anew.
void AssetBundleManager::Reset() {
  _fileSystem->Reset();
  _catalog.clear();
  UnloadSkillBundle();
  UnloadStatsBundle();
  Queue().Reset();
}

// Leaves the stats and skill bundles as they are; only the files, the catalog and the queue are
// stopped.
void AssetBundleManager::Stop() {
  _fileSystem->Stop();
  _catalog.clear();
  Queue().Reset();
}

// ---- Bundles to download

bool AssetBundleManager::ContainsBlocker() const { return !Queue().IsFinished(Queue().BlockingContent); }
bool AssetBundleManager::ContainsInitialContent() const { return !Queue().IsFinished(Queue().InitialContent); }

int64_t AssetBundleManager::GetInitialContentTotalDownloadSize() const {
  return Queue().InitialContent.TotalDownloadSize;
}
int64_t AssetBundleManager::GetInitialContentCurrentDownloadedSize() const {
  return Queue().InitialContent.CurrentDownloadedSize;
}
int64_t AssetBundleManager::GetBlockingContentTotalDownloadSize() const {
  return Queue().BlockingContent.TotalDownloadSize;
}
int64_t AssetBundleManager::GetBlockingContentCurrentDownloadedSize() const {
  return Queue().BlockingContent.CurrentDownloadedSize;
}
int64_t AssetBundleManager::GetBackgroundContentTotalDownloadedSize() const {
  return Queue().BackgroundContent.TotalDownloadSize;
}
int64_t AssetBundleManager::GetBackgroundCurrentDownloadedSize() const {
  return Queue().BackgroundContent.CurrentDownloadedSize;
}
int64_t AssetBundleManager::GetOptionalContentTotalDownloadedSize() const {
  return Queue().OptionalContent.TotalDownloadSize;
}
int64_t AssetBundleManager::GetOptionalContentCurrentDownloadedSize() const {
  return Queue().OptionalContent.CurrentDownloadedSize;
}
// Adds up the same four queues as GetCurrentDownloadSize, so that the two can be compared as
// progress. A queue added to one sum belongs in the other too.
int64_t AssetBundleManager::GetTotalDownloadedSize() const {
  return GetInitialContentTotalDownloadSize() + GetBlockingContentTotalDownloadSize() +
         GetBackgroundContentTotalDownloadedSize() + GetOptionalContentTotalDownloadedSize();
}
int64_t AssetBundleManager::GetCurrentDownloadSize() const {
  return GetInitialContentCurrentDownloadedSize() + GetBlockingContentCurrentDownloadedSize() +
         GetBackgroundCurrentDownloadedSize() + GetOptionalContentCurrentDownloadedSize();
}

// ---- The catalog

template <class Manager>
static std::vector<BundleEntryRef> ReadList() {
  auto& content = QuibStaticContentManager::Instance();
  try {
    return content.GetManager<Manager>()->GetContent().BundleEntryList;
  } catch (const Engine::Error&) {  // it has been damaged on the device
    // Without its version file the list counts as missing. The error is passed on because
    // UpdateAvailableAssets has to stop and tell the player.
    content.DeleteVersionFile<Manager>();
    throw;
  }
}

template <class Manager>
static void AddList(std::vector<BundleEntryRef>& catalog, Types type) {
  // The list's own type is stamped on each entry here; UpdateFileIntegrityCheck later relies on it
  // to know which open data bundle to close.
  for (const BundleEntryRef& entry : ReadList<Manager>()) {
    entry->Type = type;
    catalog.push_back(entry);
  }
}

static std::vector<BundleEntryRef> ReadCatalog() {
  std::vector<BundleEntryRef> catalog = ReadList<OnlineBundleContentManager>();
  // The first entry of the online list is the main bundle. This has to happen before the other
  // lists are appended: with an empty online list, front() would otherwise be a skill entry.
  if (!catalog.empty()) catalog.front()->Priority = Priorities::MainBundle;
  AddList<OnlineVadovSkillContentManager>(catalog, Types::SkillsBundles);
  AddList<OnlineVadovStatsContentManager>(catalog, Types::StatsBundles);
  AddList<OnlineTutorialContentManager>(catalog, Types::FtueBundles);
  return catalog;
}

void AssetBundleManager::UpdateAvailableAssets() {
  // The cast gives null for any other kind of loader. Listeners still need the event, as they wait
  // for it before they go on.
  if (!dynamic_cast<AssetBundleLoaderV2*>(&AssetBundleLoadFacade::AssetLoader())) {
    _onInitialContentDownloaded.Raise();  // assets don't come out of bundles
    return;
  }
  try {
    HandleContent(ReadCatalog());
  } catch (const Engine::Error&) {
    Engine::Log::WriteException("The lists of bundles couldn't be read");
    SendErrorMessageRequestReset();  // the next start downloads damaged files again
  }
}

// Keeps the first entry of each path, so the order in which ReadCatalog joins the lists decides
// which one wins. It has to run before the sort, which would change what "first" means.
static void RemoveRepeatedNames(std::vector<BundleEntryRef>& catalog) {
  std::unordered_set<std::string> names;
  std::erase_if(catalog, [&](const BundleEntryRef& entry) {
    if (names.insert(entry->LocalPath).second) return false;
    Engine::Log::Error("The bundle '" + entry->LocalPath + "' is listed twice; the first entry counts.");
    return true;
  });
}

// The main bundle is fetched whatever its status, except DoNotDownload; other bundles need one of
// the two content statuses.
static bool IsPrefetched(const BundleEntry& entry) {
  return entry.Status == Statuses::InitialContent || entry.Status == Statuses::MandatoryContent ||
         (entry.Priority == Priorities::MainBundle && entry.Status != Statuses::DoNotDownload);
}

void AssetBundleManager::HandleContent(std::vector<BundleEntryRef> bundleEntriesCatalog) {
  RemoveRepeatedNames(bundleEntriesCatalog);
  // Comes before the Contains checks below, which ask the file system what is on the device.
  _fileSystem->UpdateAssetFileSystem(bundleEntriesCatalog);
  std::ranges::sort(bundleEntriesCatalog, &DownloadQueueComparer);
  _catalog.clear();
  // The catalog is complete before the first download is queued, because RequestBundle and
  // IsOutdated look names up in it.
  for (const BundleEntryRef& entry : bundleEntriesCatalog) _catalog.emplace(entry->LocalPath, entry);
  for (const BundleEntryRef& entry : bundleEntriesCatalog) {
    if (!IsPrefetched(*entry) || Contains(entry->LocalPath)) continue;
    // Nobody waits for these bundles yet, so they are neither blockers nor urgent; their place
    // comes from the sort above.
    Queue().QueueDownload(entry, false, false);
    InitialContentDownloadDebugger::Instance().AddInitialContentBundle(*entry);
  }
}

bool AssetBundleManager::DownloadQueueComparer(const BundleEntryRef& x, const BundleEntryRef& y) {
  // The larger value goes first, and a later field counts only if the earlier ones are equal: (1,
  // 2, 0) comes before (1, 1, 5). Equal entries give false both ways, as std::ranges::sort
  // requires, so don't turn this into >=.
  return std::tie(x->Type, x->Status, x->Priority) > std::tie(y->Type, y->Status, y->Priority);
}

// While initial content is still missing this does nothing, and OnInitialContentDone raises the
// event later.
void AssetBundleManager::TryDownloadingInitialContent() {
  if (!ContainsInitialContent()) _onInitialContentDownloaded.Raise();
}

BundleEntryRef AssetBundleManager::FindInCatalog(const std::string& bundleName) const {
  const auto entry = _catalog.find(bundleName);
  return entry == _catalog.end() ? nullptr : entry->second;
}

void AssetBundleManager::RequestBundle(const std::string& bundleName, bool blocker, bool highPriorityToBeDownloaded) {
  Queue().QueueDownload(FindInCatalog(bundleName), blocker, highPriorityToBeDownloaded);
  // Checked after queueing, so a listener that resumes downloads finds the request already in the
  // queue.
  if (Queue().IsPaused()) OnRequestWhilePaused.Raise();
}

// ---- Finished downloads

// A new catalog may arrive during a download for the old one.
bool AssetBundleManager::IsOutdated(const BundleEntry& bundleEntry) const {
  BundleEntryRef listed = FindInCatalog(bundleEntry.LocalPath);
  // Compares the entries' contents, not the pointers: a new catalog that lists the same version
  // leaves the download valid. A bundle that is no longer listed isn't outdated either.
  return listed && !(*listed == bundleEntry);
}

void AssetBundleManager::OnDownloadComplete(const BundleEntryRef& bundleEntry) {
  if (IsOutdated(*bundleEntry)) _fileSystem->RemoveBundlePathForReDownloadFile(bundleEntry->LocalPath);
  if (Engine::Files::Exists(bundleEntry->DownloadPath())) {
    InitialContentDownloadDebugger::Instance().AddDownloadedBundle(*bundleEntry);
    Engine::Routines::Start(UpdateFileIntegrityCheck(bundleEntry, _addFileAttempts, _addFileAttemptIntervalInSecs));
  } else {
    // Requests by name rather than with the old entry, so the catalog's present version is
    // downloaded. Passing ContainsBlocker on keeps a waiting caller's bundle a blocker.
    RequestBundle(bundleEntry->LocalPath, bundleEntry->ContainsBlocker, false);
  }
}

// The entry is taken by value because the routine goes on after OnDownloadComplete has returned; a
// reference could dangle across co_await.
Engine::Routine AssetBundleManager::UpdateFileIntegrityCheck(BundleEntryRef bundleEntry, int32_t attempts,
                                                             float intervalInSecs) {
  // An open data bundle still holds the previous version, so it is closed before the new file is
  // added. The next GetOrLoad then reads the new one.
  if (bundleEntry->Type == Types::StatsBundles) UnloadStatsBundle();
  if (bundleEntry->Type == Types::SkillsBundles) UnloadSkillBundle();
  for (; attempts > 0 && !_fileSystem->AddFile(bundleEntry, true); --attempts) {
    co_await Engine::Seconds(intervalInSecs);
  }
}

void AssetBundleManager::OnDownloadFailed(const BundleEntryRef&, const std::string& errorMessage, bool isDiskFull) {
  // Other failures are not reported to the player here, nor is a full disk before the file system
  // is initialized.
  if (isDiskFull && IsInitialized()) AssetFileSystem::DispatchIOException(EErrorBehaviour::StorageError, errorMessage);
}

void AssetBundleManager::SendErrorMessageRequestReset() {
  constexpr auto code = int32_t(Client::TECustomErrorType::ERROR_UPDATE_ASSET_FAILURE);
  ErrorNotificationMessage message;
  message.Severity = EErrorSeverity::Error;
  message.Behaviour = EErrorBehaviour::BundleError;
  message.Code = code;
  message.Title = "critical_error_title";
  message.Message = "critical_error_message";
  // The message is sent even without a mapping; it then just keeps its default ErrorConfigData.
  if (auto errors = ErrorHandlerMapping::Instance()) {
    message.ErrorConfigData = errors->GetConfigDataForError(code, DefaultErrorType::NONE);
  }
  Morvent::MessageRouter::RaiseMessage(message);
}

}  // namespace Quib
