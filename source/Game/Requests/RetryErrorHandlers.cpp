#include "framework/UI/UIManager.h"
#include "protocol/envelope.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

// Handlers of failures that end by themselves, or once the player taps "Retry".
namespace Quib {

using Client::TECustomErrorType;

// Handles responses that can't be read: retries after a second, or once there is a network. Until then all other
// requests wait.
class NetworkErrorHandler : public WaitAndRetryErrorHandler {
  Engine::Routine WaitAndRetry(SharedRequest request) override {
    static constexpr int32_t maxSeconds = 15;
    Suspension others;
    for (int32_t second = 0; second < maxSeconds; ++second) {
      co_await Engine::RealSeconds(1);
      if (ConnectionStatus::HasConnection()) break;
    }
    Resend(request);
  }
};
static const TransportErrorHandlers::Entry<NetworkErrorHandler> _network(EFailure::Network);

struct RequestTimeoutErrorHandler : WaitAndRetryErrorHandler {};
static const TransportErrorHandlers::Entry<RequestTimeoutErrorHandler> _timeout(EFailure::Timeout);

struct MismatchConfigVersionErrorHandler : WaitAndRetryErrorHandler {};
static const TransportErrorHandlers::Entry<MismatchConfigVersionErrorHandler> _configVersion(EFailure::ConfigVersion);

// Retries after a pause, or after the player has closed a popup, as the error handler mapping says.
class CustomWaitAndRetryHandler : public WaitAndRetryErrorHandler {
  static ErrorHandlerMapping::Configuration ConfigOf(const Client::ErrorResponse& error) {
    return ConfigFor(error.customError->Type, DefaultErrorType::NONE);
  }
  void SendErrorMessage(const Client::ErrorResponse& error) override {
    BaseServiceErrorHandler::SendErrorMessage(EServiceErrorGroup::Unknown,
                                              int32_t(TECustomErrorType(error.customError->Type)), ConfigOf(error),
                                              EErrorBehaviour::AmendableError);
  }
  Engine::Routine WaitAndRetry(SharedRequest request) override {
    auto error = request->ErrorResponse;
    auto config = ConfigOf(*error);
    if (config && config->CloseOperation == ECloseOperation::Retry) {
      co_await ShowPopup(config, error);
      co_await ResendWhenConnected(request);
    } else {
      co_await WaitAndRetryErrorHandler::WaitAndRetry(request);
    }
  }

  struct Popup : Engine::Object {
    void HandleClosed() { IsClosed = true; }
    bool IsOver() {  // another error's popup may have replaced this one; then the closing of that popup counts
      bool wasShown = std::exchange(IsShown, IsErrorShown());
      return IsClosed || (wasShown && !IsShown);
    }
    bool IsClosed = false, IsShown = false;
  };
  Engine::Routine ShowPopup(ErrorHandlerMapping::Configuration config,
                            std::shared_ptr<const Client::ErrorResponse> error) {
    Popup popup;
    config->OnCloseOperationDone.Add(Engine::Bind<&Popup::HandleClosed>(&popup));
    SendErrorMessage(*error);
    if (!IsErrorShown()) {  // while the game loads, the message may have to wait until the player is home
      co_await Engine::RealSeconds(1);
      co_return;
    }
    co_await Engine::Until([&popup] { return popup.IsOver(); });
  }
};
static const TransportErrorHandlers::Entry<CustomWaitAndRetryHandler> _custom(EFailure::Configured);

struct ListModelsMismatchRetryErrorHandler : CustomWaitAndRetryHandler {};
static const TransportErrorHandlers::Entry<ListModelsMismatchRetryErrorHandler> _listModels(EFailure::ListModels);

// Handles maintenance of the server: resends a battle's result each time that the player taps "Retry".
class MaintenanceRetryErrorHandler : public WaitAndRetryErrorHandler {
  Engine::Routine WaitAndRetry(SharedRequest request) override {
    UndecidedBattle::Instance().HandleMaintenance();
    Morvent::UIManager::Instance().ChangeState(UIStateConstants::MAINTENANCE_POPUP);
    co_await Engine::Until([] { return !UIManagerUtils::IsAtUIState(UIStateConstants::MAINTENANCE_POPUP); });
    UndecidedBattle::Instance().RestartRetries();
    co_await ResendWhenConnected(request);
  }
};
static const TransportErrorHandlers::Entry<MaintenanceRetryErrorHandler> _maintenance(EFailure::Maintenance);

}  // namespace Quib
