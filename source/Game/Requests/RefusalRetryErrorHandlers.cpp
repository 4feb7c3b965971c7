#include "framework/UI/UIManager.h"
#include "protocol/envelope.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/WaitAndRetryErrorHandler.h"

// Refusals that the error handler mapping marks as worth another attempt.
namespace Quib {

using Client::TECustomErrorType;

namespace {
class ConfiguredRetryErrorHandler : public WaitAndRetryErrorHandler {
 protected:
  static ErrorHandlerMapping::Configuration ConfigOf(const Client::ErrorResponse& error) {
    if (error.Code != Client::ErrorResponse::HTTP_STATUS_CUSTOM_ERROR || !error.customError) return nullptr;
    return ConfigFor(error.customError->Type, DefaultErrorType::NONE);
  }
  static bool HasCloseOperation(const Client::ErrorResponse& error, ECloseOperation operation) {
    auto config = ConfigOf(error);
    return config && config->CloseOperation == operation;
  }
  void SendErrorMessage(const Client::ErrorResponse& error) override {
    BaseServiceErrorHandler::SendErrorMessage(EServiceErrorGroup::Unknown,
                                              int32_t(TECustomErrorType(error.customError->Type)), ConfigOf(error),
                                              EErrorBehaviour::AmendableError);
  }
};
}  // namespace

// The server has a newer catalogue than the one that was asked for, but not everywhere yet.
class ListModelsMismatchRetryErrorHandler : public ConfiguredRetryErrorHandler {
 public:
  bool CanHandle(const Client::ErrorResponse& error) const override {
    return IsRefusal(error, TECustomErrorType::ERROR_MODEL_LIST_MODELS_VERSION_MISMATCH) &&
           HasCloseOperation(error, ECloseOperation::RetryInBackground);
  }

 protected:
  int32_t MaxRetry() const override { return 6; }
  int32_t MaxWaitTime() const override { return 3; }
};
static const TransportErrorHandlers::Entry<ListModelsMismatchRetryErrorHandler> _listModels(1);

// Tries again by itself, or when the player has closed a popup.
class CustomWaitAndRetryHandler : public ConfiguredRetryErrorHandler {
 public:
  bool CanHandle(const Client::ErrorResponse& error) const override {
    return HasCloseOperation(error, ECloseOperation::Retry) ||
           HasCloseOperation(error, ECloseOperation::RetryInBackground);
  }

 protected:
  int32_t MaxRetry() const override { return 3; }
  Engine::Routine WaitAndRetry(SharedRequest request) override {
    auto error = request->ErrorResponse;
    if (HasCloseOperation(*error, ECloseOperation::Retry)) {
      co_await ShowPopup(ConfigOf(*error), error);
      co_await SendAgainOnceConnected(request);
    } else {
      co_await WaitAndRetryErrorHandler::WaitAndRetry(request);
    }
  }

 private:
  struct Popup : Engine::Object {
    void HandleClosed() { IsClosed = true; }
    bool IsOver() {  // another error's popup may have replaced it: then its end counts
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
    if (!IsErrorShown()) {  // while the game loads, he may be told only once he is home
      co_await Engine::RealSeconds(1);
      co_return;
    }
    co_await Engine::Until([&popup] { return popup.IsOver(); });
  }
};
static const TransportErrorHandlers::Entry<CustomWaitAndRetryHandler> _custom(2);

}  // namespace Quib
