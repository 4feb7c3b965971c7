#include "engine/net/WebRequest.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/WaitAndRetryErrorHandler.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

// Handles calls that got no response. If only one of the server's services is down, the failure is reported to the
// feature as if it were a refusal, and the game goes on without that feature.
class UnansweredErrorHandler : public ConnectionRetryErrorHandler {
 public:
  void Handle(const Client::ErrorResponse& error, Client::Request& request) final {
    FailingCalls& failing = FailingCalls::Instance();
    failing.Add(request);
    const bool isLoggedIn = AccountSystem::Instance().State() == EAccountState::Connected;  // needed to go on
    const bool canGoOnWithout = isLoggedIn && !request.Rules.DecidesBattle;
    if (!canGoOnWithout || !failing.IsHopeless(request)) return ConnectionRetryErrorHandler::Handle(error, request);
    Morvent::EventProxy::StartCoroutine(TellFeature(error, request.shared_from_this()));
  }

 private:
  int32_t MaxWaitTime() const override { return 5; }  // while a battle's result is resent again and again
  Engine::Routine TellFeature(Client::ErrorResponse error, std::shared_ptr<Client::Request> request) {
    Engine::WebRequest other("GET", QuibServiceConfiguration::Instance().APIEndpoint + "/version");
    other.TimeoutSeconds = 10;
    const Engine::WebReply reply = co_await other.Send();
    const bool isLineLost = reply.Result == Engine::WebResult::ConnectionError || reply.Status >= 500;
    if (isLineLost) co_return ConnectionRetryErrorHandler::Handle(error, *request);
    error.Code = Client::ErrorResponse::Unanswered;  // the other codes mean a lost connection
    const FailedStarts::InVain known;
    request->OnErrorCallback(error);
  }
};

// Retries for longer while the game loads, because the game can't start without its services.
class NetworkErrorHandler : public UnansweredErrorHandler {
 private:
  int32_t MaxRetry() const override { return 3; }
  bool IsInVain(const Client::Request& request) const override {
    if (TutorialStatus::IsPlayingIntro()) return false;
    const FailingCalls& failing = FailingCalls::Instance();
    return failing.IsStarting() ? failing.IsHopeless(request) : UnansweredErrorHandler::IsInVain(request);
  }
  Engine::Routine WaitAndRetry(SharedRequest request) override {
    static constexpr int32_t most = 15;  // seconds
    Suspension others;
    for (int32_t second = 0; second < most; ++second) {
      co_await Engine::RealSeconds(1);
      if (ConnectionStatus::HasConnection()) break;
    }
    SendAgain(request);
  }
};
static const TransportErrorHandlers::Entry<NetworkErrorHandler> _network(EFailure::Network);

class RequestTimeoutErrorHandler : public UnansweredErrorHandler {
 private:
  int32_t MaxRetry() const override { return 2; }
};
static const TransportErrorHandlers::Entry<RequestTimeoutErrorHandler> _timeout(EFailure::Timeout);

class MismatchConfigVersionErrorHandler : public ConnectionRetryErrorHandler {
 protected:
  int32_t MaxRetry() const override { return 100; }
  int32_t MaxWaitTime() const override { return 30; }  // they may agree any moment
};
static const TransportErrorHandlers::Entry<MismatchConfigVersionErrorHandler> _configVersion(EFailure::ConfigVersion);

}  // namespace Quib
