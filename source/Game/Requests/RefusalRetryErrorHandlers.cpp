#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "protocol/envelope.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Requests/WaitAndRetryErrorHandler.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

// Handlers for refusals that are worth a retry: those that the error handler mapping marks, and maintenance.
namespace Quib {

using Client::TECustomErrorType;

// Retries after a pause, or after the player has closed a popup, as the error handler mapping says.
class CustomWaitAndRetryHandler : public WaitAndRetryErrorHandler {
 public:
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override {
    request.Rules.DecidesBattle ? HandBack(error, request) : WaitAndRetryErrorHandler::Handle(error, request);
  }

 protected:
  int32_t MaxRetry() const override { return 3; }
  int32_t MaxWaitTime() const override { return 5; }  // while a battle's result waits for it

 private:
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
      co_await SendAgainOnceConnected(request);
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
    if (!IsErrorShown()) {  // while the game loads, the message may be shown only once the player is home
      co_await Engine::RealSeconds(1);
      co_return;
    }
    co_await Engine::Until([&popup] { return popup.IsOver(); });
  }
};
static const TransportErrorHandlers::Entry<CustomWaitAndRetryHandler> _custom(EFailure::Configured);

class ListModelsMismatchRetryErrorHandler : public CustomWaitAndRetryHandler {
  int32_t MaxRetry() const override { return 6; }
  int32_t MaxWaitTime() const override { return 3; }
};
static const TransportErrorHandlers::Entry<ListModelsMismatchRetryErrorHandler> _listModels(EFailure::ListModels);

// Handles maintenance of the server. A battle's result is resent each time that the player taps "Retry", until the
// server accepts it, and so is a login that the result waits for. Other failures aren't shown during a battle, because
// closing their message restarts the game.
class MaintenanceRetryErrorHandler : public RetryingErrorHandler {
 public:
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override {
    const UndecidedBattle& battle = UndecidedBattle::Instance();
    if (battle.IsEnding() && (request.Rules.DecidesBattle || IsLogin(request))) {
      Morvent::EventProxy::StartCoroutine(SendAgainAfterPopup(request.shared_from_this()));
    } else if (battle.IsFighting()) {
      TellCaller(error, request);
    } else {
      request.OnErrorCallback(error);
    }
  }

 private:
  static Engine::Routine SendAgainAfterPopup(SharedRequest request) {
    UndecidedBattle::Instance().HandleMaintenance();
    Morvent::UIManager::Instance().ChangeState(UIStateConstants::MAINTENANCE_POPUP);
    co_await Engine::Until([] { return !UIManagerUtils::IsAtUIState(UIStateConstants::MAINTENANCE_POPUP); });
    UndecidedBattle::Instance().BeginMinute();
    co_await SendAgainOnceConnected(request);
  }
};
static const TransportErrorHandlers::Entry<MaintenanceRetryErrorHandler> _maintenance(EFailure::Maintenance);

}  // namespace Quib
