#include "source/Features/Start/Loading/LoadingPopups.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Home/HomeScreenAssetPreloader.h"
#include "source/Features/Legal/ExternalUrlFacade.h"
#include "source/Features/Legal/HelpFacade.h"
#include "source/Game/Account/DeviceService.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Realtime/QuibPusherInitializer.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LoadingErrorViewModel, ViewModel, ErrorTitle, ErrorMsgDetails, OnClick);
DESCRIBE(LoadingConnectionLostViewModel, ViewModel, OkButtonInteractive, Confirm);
DESCRIBE(NoInternetPopupViewModel, ViewModel, PopupLayer, Confirm, TryClosingPopup);
DESCRIBE(ForceUpdatePopupViewModel, ViewModel, HeaderText, MsgText, OkButton, OnOkButtonClick);
DESCRIBE(BannedErrorViewModel, ViewModel, DeviceIdBinding, OnShowHelpPressed);

// A start may fail before the texts are loaded: then the player sees English texts instead of keys.
static std::string TextOrEnglish(const std::string& key, const char* english) {
  auto texts = The<LocalizationService>();
  return texts->HasLocalizedText("critical_error_title") ? Localized(key) : english;
}
static void ResetGame() { The<QuibSceneManager>()->ResetGame(); }

// ---- A failed loading

// Some failures have texts that are only meant for developers.
static std::string KeyOrUsual(const std::string& key, const char* usual) {
  return The<LocalizationService>()->HasLocalizedText(key) ? key : usual;
}

void LoadingErrorViewModel::SetData(const Engine::Any& data) {
  const auto* error = data.As<ErrorNotificationMessage>();
  if (const auto* context = data.As<LoadingErrorViewModelContext>()) {
    _context = *context;
  } else {
    _context = {.ErrorTitleLocKey = error ? error->Title : "",
                .ErrorMessageLocKey = error ? error->Message : data.ToText(),
                .CloseOperation = ECloseOperation::ResetGame};
  }
  const std::string title =
      TextOrEnglish(KeyOrUsual(_context.ErrorTitleLocKey, "critical_error_title"), "Something went wrong");
  ErrorTitle = error ? StringUtils::TryFormat("{0} ({1})", title, error->Code) : title;
  const bool canPlayOn = _context.CloseOperation == ECloseOperation::ReturnToHome;
  ErrorMsgDetails = TextOrEnglish(
      KeyOrUsual(_context.ErrorMessageLocKey, canPlayOn ? "amendable_error_message" : "critical_error_message"),
      "The game needs to restart.");
}

void LoadingErrorViewModel::OnClick() {
  const auto states = Morvent::UIManager::Instance().CurrentStates();
  const std::string details = ErrorMsgDetails;
  AnalyticsManager::Instance().TrackClientReset((states.empty() ? "NONE" : states.front()) + details, true);
  if (_context.CloseOperation == ECloseOperation::ResetGame) return ResetGame();
  if (_context.CloseOperation == ECloseOperation::ReturnToHome) GoToHome();
}

void LoadingErrorViewModel::GoToHome() const {
  The<QuibSceneManager>()->PreloadStateScenes(GameState::Home);
  The<QuibStateManager>()->RequestStateChange(GameState::Home);
  The<HomeScreenAssetPreloader>()->Preload();
}

// ---- No connection

void LoadingConnectionLostViewModel::Confirm() {
  // During maintenance, a battle's pending result is sent again, so the popup only closes. In all other cases the game
  // restarts, even during a battle, because its downloads have stopped.
  const bool isMaintenance = UIManagerUtils::IsAtUIState(UIStateConstants::MAINTENANCE_POPUP);
  if (isMaintenance && UndecidedBattle::Instance().IsResultPending()) return ClosePopup(*this);
  OkButtonInteractive = false;
  ResetGame();
}

void NoInternetPopupViewModel::TryClosingPopup() {
  if (!ConnectionStatus::HasConnection()) return;
  Morvent::UIManager::Instance().DisableLayer(PopupLayer);
  if (QuibPusher::Instance().IsPusherStarted()) {  // the pusher's connection was lost with the network
    PusherConnectionControl::Instance().TryRefreshPusher();
  } else {
    QuibPusherInitializer::StartPusher();
  }
}

// ---- A client that is too old, or a banned player

void ForceUpdatePopupViewModel::OnShow() {
  ViewModel::OnShow();
  HeaderText = TextOrEnglish("ui_new_version_header", "New version");
  MsgText = TextOrEnglish("ui_new_version_message", "Please update the game.");
  OkButton = TextOrEnglish("bt_ok", "OK");
  Morvent::EventProxy::StopAllCoroutines();
}
void ForceUpdatePopupViewModel::OnOkButtonClick() { The<ExternalUrlFacade>()->OpenPlatformStore(); }

void BannedErrorViewModel::OnShow() {
  ViewModel::OnShow();
  const DeviceData* device = The<DeviceService>()->DeviceInfo();
  DeviceIdBinding = device ? device->DeviceUniqueIdentifier : "";
}
void BannedErrorViewModel::OnShowHelpPressed() { The<HelpFacade>()->RequestSupport(false); }

}  // namespace Quib
