#include "source/Game/Dialogs/DownloadSizePopup.h"

#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/SegmentationService.h"

namespace Quib {

using Glidan::ServiceFactory;

DownloadSizePopup::DownloadSizePopup() {
  AssetBundleManager::Instance().OnRequestWhilePaused.Add(Engine::Bind<&DownloadSizePopup::HandleRequest>(this));
}

void DownloadSizePopup::HandleRequest() {
  if (!ShouldDisplayDownloadDisclosurePopup() || !CanShowDisclosurePopup()) return;
  Morvent::EventProxy::StartCoroutine(DisplayDownloadDisclosurePopup());
}

bool DownloadSizePopup::ShouldDisplayDownloadDisclosurePopup() const {
  if (_isConfirmed) return false;
  const auto& bundles = AssetBundleManager::Instance();
  if (bundles.GetInitialContentTotalDownloadSize() + bundles.GetBackgroundContentTotalDownloadedSize() < 1)
    return false;
  auto variables = ServiceFactory::Instance().Resolve<SegmentationService>();
  const Engine::DeviceFacts& device = Engine::Device();
  if (device.Platform == Engine::Platform::Android && !variables->GetAsBool("CLIENT_ENABLE_DISCLOSE_SIZE_ANDROID")) {
    return false;
  }
  if (!variables->GetAsBool("CLIENT_ENABLE_DISCLOSE_SIZE")) return false;
  if (device.Reachability != Engine::Reachability::Carrier &&
      !variables->GetAsBool("CLIENT_ENABLE_DISCLOSE_SIZE_WIFI")) {
    return false;
  }
  switch (EDiscloseSizePopupState(Engine::Preferences::Plain().GetInt(ApprovedBundleDownloadKey, -1))) {
    case EDiscloseSizePopupState::DontShowAgain:
      return false;
    case EDiscloseSizePopupState::Accepted:
      return variables->GetAsBool("CLIENT_ENABLE_DISCLOSE_SIZE_RECURRENCE");
    default:
      return true;
  }
}

bool DownloadSizePopup::CanShowDisclosurePopup() {
  auto game = ServiceFactory::Instance().Resolve<QuibStateManager>(true);
  if (!game || game->CurrentState() == GameState::GameLoading || game->CurrentState() == GameState::Intro) return false;
  const auto& states = Morvent::UIManager::Instance().OrderedStates();
  return std::find(states.begin(), states.end(), UIStateConstants::ACTION_DIALOGUE) == states.end();
}

Engine::Routine DownloadSizePopup::DisplayDownloadDisclosurePopup() {
  co_await DownloadDialogRoutine(float(AssetBundleManager::Instance().GetBackgroundContentTotalDownloadedSize()));
}

Engine::Routine DownloadSizePopup::DownloadDialogRoutine(float totalDownloadSize) {
  auto& preferences = Engine::Preferences::Plain();
  auto texts = ServiceFactory::Instance().Resolve<LocalizationService>();
  auto text = [&](std::string_view key) { return std::string(texts->GetLocalizedString(key)); };
  std::string message = StringUtils::TryFormat(text("download_warning_description"),
                                               StringUtils::GetParsedSize(int64_t(totalDownloadSize), 1));
  std::string title = text("download_warning_title"), button = text("download_warning_ok_button");
  auto sizeInKb = float(int64_t(totalDownloadSize) / 1024);

  AssetBundleQueueManager::Instance().PauseDownloads();
  Engine::Finally resume(Engine::Bind(this, [] { AssetBundleQueueManager::Instance().ResumeDownloads(); }));
  if (!preferences.Has(ApprovedBundleDownloadKey)) {
    preferences.SetInt(ApprovedBundleDownloadKey, int32_t(EDiscloseSizePopupState::Seen));
  }
  AnalyticsManager::Instance().TrackDiscloseDownloadSizeOpen(sizeInKb);
  struct Choice {
    bool IsConfirmed = false, DontShowAgain = true;
  };
  auto choice = std::make_shared<Choice>();
  auto confirm = [choice] { choice->IsConfirmed = true; };
  if (ServiceFactory::Instance().Resolve<SegmentationService>()->GetAsBool("CLIENT_ENABLE_DISCLOSE_SIZE_RECURRENCE")) {
    auto toggle = [choice] { choice->DontShowAgain = !choice->DontShowAgain; };
    ActionDialogHelper::ShowToggleDialog(toggle, confirm, EActionDialogueType::Confirm, title, message, button, "",
                                         true, false, 1);
  } else {
    ActionDialogHelper::ShowDialog(confirm, EActionDialogueType::Confirm, title, message, button, "", false, {}, 1);
  }
  co_await Engine::Until([choice] { return choice->IsConfirmed; });
  _isConfirmed = true;
  auto state = choice->DontShowAgain ? EDiscloseSizePopupState::DontShowAgain : EDiscloseSizePopupState::Accepted;
  preferences.SetInt(ApprovedBundleDownloadKey, int32_t(state));
  AnalyticsManager::Instance().TrackDiscloseDownloadSizeClose(sizeInKb, choice->DontShowAgain);
}

}  // namespace Quib
