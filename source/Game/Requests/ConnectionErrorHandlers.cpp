#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/error_codes.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/WaitAndRetryErrorHandler.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

// An answer that can't be read, or none from behind a gateway. While the game loads it tries for ever: without services
// there is nothing to go back to.
class NetworkErrorHandler : public RetryingErrorHandler {
 public:
  bool CanHandle(const Client::ErrorResponse& error) const override {
    static constexpr int32_t codes[] = {0, 306, 502, 504};
    return std::ranges::find(codes, error.Code) != std::end(codes);
  }
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override {
    if (request.SubmissionCounter > _maxRetry && IsGameRunning() && !TutorialStatus::IsPlayingIntro()) {
      SendErrorMessage(
          {.Severity = EErrorSeverity::Error, .Behaviour = EErrorBehaviour::NetworkError, .Code = error.Code});
      TellCaller(error, request);
    } else {
      Morvent::EventProxy::StartCoroutine(SendAgainOnceReachable(request.shared_from_this()));
    }
  }

 private:
  static bool IsGameRunning() {
    auto services = Glidan::ServiceFactory::Instance().Resolve<ClientServices>(true);
    return services && services->Initialized();
  }
  Engine::Routine SendAgainOnceReachable(SharedRequest request) {
    Suspension others;
    for (int32_t second = 0; second < _maxWaitSeconds; ++second) {
      co_await Engine::RealSeconds(1);
      if (Engine::Device().Reachability != Engine::Reachability::None) break;
    }
    SendAgain(request);
  }

  static constexpr int32_t _maxRetry = 3, _maxWaitSeconds = 15;
};
static const TransportErrorHandlers::Entry<NetworkErrorHandler> _network(5);

class RequestTimeoutErrorHandler : public ConnectionRetryErrorHandler {
 public:
  bool CanHandle(const Client::ErrorResponse& error) const override { return error.Code == 408; }
  // Where one of the server's services is down, its feature hears of it as of a refusal, and all others go on. Without a
  // login there is nothing to go on with.
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override {
    const bool isLoggedIn = AccountSystem::Instance().State() == EAccountState::Connected;
    if (!isLoggedIn || !FailingCalls::Instance().IsHopeless(request.GetPath())) {
      return ConnectionRetryErrorHandler::Handle(error, request);
    }
    const FailedStarts::InVain known;
    request.OnErrorCallback(error);
  }

 protected:
  int32_t MaxRetry() const override { return 2; }
};
static const TransportErrorHandlers::Entry<RequestTimeoutErrorHandler> _timeout(6);

// The server's own parts don't agree yet on the game's configuration.
class MismatchConfigVersionErrorHandler : public ConnectionRetryErrorHandler {
 public:
  bool CanHandle(const Client::ErrorResponse& error) const override {
    return IsRefusal(error, Client::TECustomErrorType::ERROR_MISMATCH_CONFIG_VERSION);
  }

 protected:
  int32_t MaxRetry() const override { return 100; }
};
static const TransportErrorHandlers::Entry<MismatchConfigVersionErrorHandler> _configVersion(7);

}  // namespace Quib
