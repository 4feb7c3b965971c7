#include "source/Game/Dialogs/ErrorNotificationViewModel.h"

#include "engine/ui/Taps.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/ErrorHandlerMapping.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(ErrorNotificationViewModel, InitializableViewModel, AnimationIndex, ErrorCode, ErrorTitle, ErrorMessage,
         ButtonLabel, WarningMessage, OnCloseErrorPopup);

using Morvent::MessageRouter;
using Morvent::UIManager;

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

void ErrorNotificationViewModel::SetUIActive(bool active) {
  auto listener = Engine::Bind<&ErrorNotificationViewModel::ErrorHandler>(this);
  auto tapped = Engine::Bind<&ErrorNotificationViewModel::HandleTap>(this);
  auto changed = Engine::Bind<&ErrorNotificationViewModel::HandleScreen>(this);
  Engine::Tapped().Remove(tapped);
  UIManager::Instance().OnAfterViewStateChange.Remove(changed);
  if (active) {
    _hasActivatedOnce = true;
    MessageRouter::AddListener<ErrorNotificationMessage>(listener);
    Engine::Tapped().Add(tapped);
    UIManager::Instance().OnAfterViewStateChange.Add(changed);
  } else {
    MessageRouter::RemoveListener<ErrorNotificationMessage>(listener);
  }
}
void ErrorNotificationViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_currentError) ClosePopup(*this);  // opened by a link, without a failure
}

void ErrorNotificationViewModel::HandleTap(Engine::SceneObject&) {
  if (!UIManagerUtils::IsAtUIState(UIStateConstants::ERROR)) _hasTapped = true;
}
void ErrorNotificationViewModel::HandleScreen(const std::string&, const std::string& state, int32_t,
                                              const Engine::Any&) {
  if (state != UIStateConstants::HOME) return;
  _hasShownLostConnection = false;
  // After a refused battle, the player comes home, and the error is shown in the same frame.
  Morvent::EventProxy::InvokeAtEndOfFrame(Engine::Bind(this, [this] { _hasTapped = false; }));
}

// ---- A new failure

ErrorNotificationViewModel::Configuration ErrorNotificationViewModel::ConfigurationFor(
    const ErrorNotificationMessage& message) {
  if (message.ErrorConfigData) return message.ErrorConfigData;
  auto mapping = ErrorHandlerMapping::Instance();
  switch (message.Behaviour) {
    case EErrorBehaviour::CriticalError:
      return mapping->GetCriticalErrorConfig();
    case EErrorBehaviour::StoreError:
      return mapping->GetWarningErrorConfig();
    case EErrorBehaviour::NetworkError:
    case EErrorBehaviour::ConnectionLost:
      return mapping->GetNetworkErrorConfig();
    case EErrorBehaviour::RaidInvalidBattleDetected:
      return mapping->GetConfigDataForError(int32_t(Client::TECustomErrorType::ERROR_INVALID_BATTLE),
                                            DefaultErrorType::CRITICAL);
    default:
      return message.Severity == EErrorSeverity::Warning ? mapping->GetWarningErrorConfig()
                                                         : mapping->GetAmendableErrorConfig();
  }
}

ErrorNotificationViewModel::Configuration ErrorNotificationViewModel::ConfigurationToPlayOn() {
  const bool isHome = Locator().Resolve<QuibStateManager>()->CurrentState() == GameState::Home;
  const auto mapping = ErrorHandlerMapping::Instance();
  // If the battle that the player waits for can't begin, they are led back automatically.
  return isHome || UIManagerUtils::IsWaitingForBattle() || UndecidedBattle::Instance().IsFighting()
             ? mapping->GetAmendableErrorConfig()
             : mapping->GetReturnHomeOrCityBuilderErrorConfig();
}

bool ErrorNotificationViewModel::ShouldDisplayPopup(const ErrorConfigData& configuration) {
  return configuration.PopupType != ErrorPopupType::None &&
         configuration.PopupType != ErrorPopupType::CallCustomerService &&
         configuration.CloseOperation != ECloseOperation::RetryInBackground;
}

bool ErrorNotificationViewModel::CanBattleContinue() const {
  return _canBattleContinue && (UIManagerUtils::IsWaitingForBattle() || UndecidedBattle::Instance().IsFighting());
}

bool ErrorNotificationViewModel::WillRestartGame() const {
  return UIManagerUtils::IsAtUIState(UIStateConstants::ERROR) && _currentError &&
         _currentError->CloseOperation == ECloseOperation::ResetGame && !CanBattleContinue();
}

// A battle needs no connection until it ends, and then its result is resent for a while. While the battle loads, the
// error is shown only once.
bool ErrorNotificationViewModel::HidesLostConnection(const ErrorNotificationMessage& message) {
  if (!UIManagerUtils::IsWaitingForBattle() || !_hasShownLostConnection)
    return UndecidedBattle::Instance().IsFighting();
  // If the start of the battle has failed, the player is led back within this frame, and then the error is shown.
  const auto reportIfHome = [this, message] {
    if (!UIManagerUtils::IsWaitingForBattle()) ErrorHandler(message);
  };
  Morvent::EventProxy::InvokeAtEndOfFrame(Engine::Bind(this, reportIfHome));
  return true;
}

// The home screen sends requests each time that it is shown, also after this popup has closed. If their failures were
// shown each time, the player could tap nothing else.
bool ErrorNotificationViewModel::IsKnown(const std::string& failure) const {
  return !failure.empty() && _closed.contains(failure) && !_hasTapped;
}

void ErrorNotificationViewModel::ErrorHandler(const ErrorNotificationMessage& message) {
  if (message.Behaviour == EErrorBehaviour::MaintenanceMode) {
    return UIManager::Instance().ChangeState(UIStateConstants::MAINTENANCE_POPUP);
  }
  if (message.Behaviour == EErrorBehaviour::StorageError) return;  // it has a screen of its own, after a battle
  Configuration configuration = ConfigurationFor(message);
  if (!ShouldDisplayPopup(*configuration)) return;
  if (WillRestartGame()) return;  // the popup stays, as the restart may be the only way back to a battle
  const bool isConnectionLost = configuration == ErrorHandlerMapping::Instance()->GetNetworkErrorConfig();
  if (isConnectionLost && HidesLostConnection(message)) return message.OnCloseCallback();

  const std::string failure = FailedStarts::NameOf(message);
  const bool isRestartUseless =
      configuration->CloseOperation == ECloseOperation::ResetGame && FailedStarts::Instance().IsRestartUseless(failure);
  if (isRestartUseless) configuration = ConfigurationToPlayOn();
  const ECloseOperation closeOperation = configuration->CloseOperation;
  if (closeOperation == ECloseOperation::Nothing && IsKnown(failure) && !message.OnCloseCallback) return;
  _failure = failure;
  _canBattleContinue = isConnectionLost || isRestartUseless ||
                       (UIManagerUtils::IsWaitingForBattle() && closeOperation != ECloseOperation::ResetGame);
  _currentError = std::move(configuration);
  _onClose = message.OnCloseCallback;
  ErrorNotificationMessage shownMessage = message;
  if (isRestartUseless) shownMessage.Title = shownMessage.Message = "";  // they announce a restart
  Show(shownMessage);
  UIManager::Instance().ChangeState(UIStateConstants::ERROR);
}

void ErrorNotificationViewModel::Show(const ErrorNotificationMessage& message) {
  bool isMessageFirst = message.Behaviour == EErrorBehaviour::Message ||
                        message.Behaviour == EErrorBehaviour::ForceUpdate || message.Severity == EErrorSeverity::Info;
  bool showsMessage = (isMessageFirst && !message.Message.empty()) || _currentError->Message.empty();
  AnimationIndex = _currentError->AnimationIndex;
  ErrorTitle = StringUtils::TryFormat(
      "{0} ({1})", Localized(message.Title.empty() ? _currentError->Title : message.Title), message.Code);
  WarningMessage = isMessageFirst;
  ErrorCode = message.Code;
  ButtonLabel = _currentError->CloseOperation == ECloseOperation::Retry ? "btn_retry" : "bt_ok";
  ErrorMessage = Localized(showsMessage ? message.Message : _currentError->Message);
}

// ---- The player closes the popup

std::map<ECloseOperation, void (*)()>& ErrorNotificationViewModel::CloseTargets() {
  static std::map<ECloseOperation, void (*)()> targets;
  return targets;
}
std::vector<void (*)(const ErrorConfigData&)>& ErrorNotificationViewModel::CloseSteps() {
  static std::vector<void (*)(const ErrorConfigData&)> steps;
  return steps;
}

void ErrorNotificationViewModel::OnCloseErrorPopup() {
  if (!_currentError) return ResetGame("Current error is null");
  const Configuration closed = _currentError;
  _closed.insert(_failure);
  _hasTapped = UIManagerUtils::IsWaitingForBattle();
  _hasShownLostConnection |= closed == ErrorHandlerMapping::Instance()->GetNetworkErrorConfig();
  for (auto before : CloseSteps()) before(*closed);
  if (!CanBattleContinue()) GoToCloseTarget();
  std::exchange(_onClose, {})();
  closed->OnCloseOperationDone.Raise();
}

void ErrorNotificationViewModel::GoToCloseTarget() const {
  auto game = Locator().Resolve<QuibStateManager>();
  switch (_currentError->CloseOperation) {
    case ECloseOperation::Retry:  // done by the sender of the message, in its OnCloseCallback
    case ECloseOperation::RetryInBackground:
      return;
    case ECloseOperation::Nothing:
      if (!UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01)) return;
      if (game->CurrentState() != GameState::Home) {
        game->RequestStateChange(GameState::Home);
        return;
      }
      DisableLayers();
      return UIManager::Instance().ChangeState(UIStateConstants::HOME);
    case ECloseOperation::ReturnToHome:
      DisableLayers();
      game->RequestStateChange(GameState::Home);
      return;
    case ECloseOperation::ResetGame:
      FailedStarts::Instance().Add(_failure);
      return ResetGame(_currentError->Title + " Code:" + std::to_string(int32_t(ErrorCode)));
    case ECloseOperation::ReturnToMatchmaking:
      DisableLayers();
      return UIManager::Instance().ChangeState(UIStateConstants::PRIZE_BATTLE);
    case ECloseOperation::ReturnToEnduranceTowerHub:
      DisableLayers();
      return UIManager::Instance().ChangeState(UIStateConstants::ENDURANCE_TOWER);
    default:
      break;
  }
  auto target = CloseTargets().find(_currentError->CloseOperation);
  if (target == CloseTargets().end()) {
    throw Engine::OutOfRangeError("There is no close target for " + Engine::EnumName(_currentError->CloseOperation));
  }
  target->second();
}

void ErrorNotificationViewModel::ResetGame(const std::string& reason) const {
  AnalyticsManager::Instance().TrackClientReset(reason, true);
  Locator().Resolve<QuibSceneManager>()->ResetGame();
}

void ErrorNotificationViewModel::DisableLayers() {
  std::set<int32_t> layers;
  for (const auto& [state, layer] : UIManager::Instance().PossibleStateMap) layers.insert(layer);
  layers.erase(0);
  for (int32_t layer : layers) UIManager::Instance().DisableLayer(layer);
}

}  // namespace Quib
