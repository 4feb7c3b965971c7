#include "source/Features/Start/ContentSteps.h"

#include "engine/files/Preferences.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Storage/DiskSpace.h"
#include "source/Features/Start/ConnectivitySteps.h"
#include "source/Features/Start/NeededBundles.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Dialogs/DownloadSizePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Static content: texts, battle data, lists of bundles

// If the device has no room for the content, the player sees an error about that instead.
static void ShowContentError(ErrorNotificationMessage failure) {
  constexpr int64_t usualSize = 1 << 20;
  if (!DiskSpace::HasRoomFor(usualSize)) failure.Behaviour = EErrorBehaviour::StorageError;
  Morvent::MessageRouter::RaiseMessage(failure);
}

Engine::Routine InitializeStaticContent::StartStep() {
  IQuibStaticContentManager& content = QuibStaticContentManager::Instance();
  content.InitializeStaticContentFinished.Add(Engine::Bind<&InitializeStaticContent::HandleFinished>(this));
  content.Initialize();
  co_await WaitOnline([&content] { return content.IsInitialized(); });
}

void InitializeStaticContent::HandleFinished(IQuibStaticContentManager& content,
                                             const InitializeStaticContentEventArgs& result) {
  content.InitializeStaticContentFinished.Remove(Engine::Bind<&InitializeStaticContent::HandleFinished>(this));
  if (result.WasSuccessful) return;
  ErrorNotificationMessage message;
  message.Behaviour = EErrorBehaviour::MaintenanceMode;
  message.Code = 22;
  ShowContentError(message);
}

static bool _hasContinuedWithoutUpdate = false;
bool UpdateStaticContent::HasContinuedWithoutUpdate() { return _hasContinuedWithoutUpdate; }

Engine::Routine UpdateStaticContent::StartStep() {
  _hasContinuedWithoutUpdate = false;
  IQuibStaticContentManager& content = QuibStaticContentManager::Instance();
  content.UpdateStaticContentFinished.Add(Engine::Bind<&UpdateStaticContent::HandleFinished>(this));
  content.UpdateStaticContent(MobileFacade::GetClientVersionForBackend());
  // If the content was already updated since the application started, a host that doesn't respond must not keep the
  // player out.
  static constexpr double patience = 10;
  co_await WaitOnline([this, &content, end = Engine::Time::Real() + patience] {
    return content.IsUpToDate() && (_isFinished || Engine::Time::Real() >= end);
  });
  _hasContinuedWithoutUpdate = !_isFinished;
  content.UpdateStaticContentFinished.Remove(Engine::Bind<&UpdateStaticContent::HandleFinished>(this));
}

void UpdateStaticContent::HandleFinished(IQuibStaticContentManager& content,
                                         const UpdateStaticContentEventArgs& result) {
  content.UpdateStaticContentFinished.Remove(Engine::Bind<&UpdateStaticContent::HandleFinished>(this));
  _isFinished = true;
  if (result.WasSuccessful || !result.HasAnyRequiredManagers()) return;
  ErrorNotificationMessage message;
  message.Behaviour = EErrorBehaviour::CriticalError;
  message.Title = "critical_error_title";
  message.Message = "critical_error_message";
  message.Code = -9002;
  ShowContentError(message);
}

Engine::Routine InitializeLocalization::StartStep() {
  auto texts = The<LocalizationService>();
  co_await Engine::Until([texts] { return texts->Ready(); });
}

// ---- Bundles

Engine::Routine InitializeAssetBundleManager::StartStep() {
  co_await WaitOnline([] { return AssetBundleManager::Instance().IsInitialized(); });
}

static bool MustConfirmDownload() {
  bool hasDownload = Engine::Preferences::Plain().Has(DownloadSizePopup::ApprovedBundleDownloadKey) ||
                     AssetBundleManager::Instance().GetInitialContentTotalDownloadSize() > 0;
  return hasDownload && DownloadSizePopup::Instance().ShouldDisplayDownloadDisclosurePopup();
}

Engine::Routine CheckInitialContent::StartStep() {
  auto& bundles = AssetBundleManager::Instance();
  bundles.OnInitialContentDownloaded().Add(Engine::Bind<&CheckInitialContent::HandleDownloaded>(this));
  bundles.UpdateAvailableAssets();
  if (MustConfirmDownload()) {
    co_await DownloadSizePopup::Instance().DownloadDialogRoutine(
        float(bundles.GetInitialContentTotalDownloadSize() + bundles.GetBackgroundContentTotalDownloadedSize()));
  }
  if (!_isDone) bundles.TryDownloadingInitialContent();
  co_await WaitOnline([this] { return _isDone; });
  co_await FetchNeeded();
}

// The queue gives up bundles that fail again and again. Those that the game can't do without are requested once more.
Engine::Routine CheckInitialContent::FetchNeeded() {
  const std::vector<std::string> missing = NeededBundles::Missing();
  if (missing.empty()) co_return;
  auto& bundles = AssetBundleManager::Instance();
  auto& downloads = AssetBundleQueueManager::Instance();
  const bool wasPaused = downloads.IsPaused();
  downloads.ResumeDownloads();
  for (const std::string& name : missing) bundles.RequestBundle(name, true, true);
  co_await WaitOnline([&] { return !bundles.ContainsInitialContent() && !bundles.ContainsBlocker(); });
  if (wasPaused) downloads.PauseDownloads();
  const std::vector<std::string> stillMissing = NeededBundles::Missing();
  if (stillMissing.empty()) co_return;
  NeededBundles::ShowMissingBundleError(stillMissing.front());
  co_await Engine::Until([] { return false; });
}

void CheckInitialContent::HandleDownloaded() {
  auto& bundles = AssetBundleManager::Instance();
  bundles.OnInitialContentDownloaded().Remove(Engine::Bind<&CheckInitialContent::HandleDownloaded>(this));
  if (DownloadSizePopup::Instance().ShouldDisplayDownloadDisclosurePopup())
    AssetBundleQueueManager::Instance().PauseDownloads();
  _isDone = true;
}

Engine::Routine InitializeAssetBundleLoader::StartStep() {
  AssetBundleLoadFacade::AssetLoader().Initialize();
  co_await WaitOnline([] { return AssetBundleLoadFacade::AssetLoader().IsInitialized(); });
}

Engine::Routine InitializeVadovDataProviderFactory::StartStep() {
  VadovDataProviderFactory::Initialize();
  co_await Engine::Until(&VadovDataProviderFactory::IsInitialized);
}

}  // namespace Quib
