#include "framework/Frames/EventProxy.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Requests/RetryingErrorHandler.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/UndecidedBattle.h"

namespace Quib {

// The server no longer accepts the access token. One new login serves all requests that were refused for it.
class TokenTimeoutHandler : public RetryingErrorHandler {
 public:
  TokenTimeoutHandler() {
    Client::QuibPlatformFacade::Instance().OnRequestQueueUpdated.Add(
        Engine::Bind<&TokenTimeoutHandler::HandleQueue>(this));
  }
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override {
    // A login can't wait for a login: its sender decides what comes next.
    if (IsLogin(request)) return request.OnErrorCallback(error);
    if (request.DecidesBattle) FailingCalls::Instance().Add(request);  // the login has its minute, too
    AccountSystem& account = AccountSystem::Instance();
    const bool isConnected = account.State() == EAccountState::Connected;
    if (isConnected ? HasPresentToken(request) : HasFailed(account.State())) {
      if (!MayHelp(request)) return GiveUp(error, request);
      isConnected ? account.RefreshToken() : account.Login();
    }
    Morvent::EventProxy::StartCoroutine(SendAgainAfterLogin(request.shared_from_this(), error));
  }

 private:
  using Action = Client::QuibServiceFacade::RequestQueueUpdateAction;

  void HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action) {
    if (action == Action::RequestDequeuedSuccess) _vainLogins.erase(request->GetPath());
  }
  // Whether to try another login. Calls of one path are counted together: a login has calls of its own, which may be
  // refused, too. What decides a battle is sent again for a minute; in that time the server may still get to know the
  // last login.
  bool MayHelp(const Client::Request& request) {
    const bool comesAgain = request.DecidesBattle;
    auto& [count, lastAt] = _vainLogins[request.GetPath()];
    if (Engine::Time::Real() - lastAt > (comesAgain ? 15 : 60)) count = 0;
    if (count == (comesAgain ? 1 : _maxLogins)) return false;
    ++count;
    lastAt = Engine::Time::Real();
    return true;
  }
  static bool HasPresentToken(const Client::Request& request) {  // false: there was a new login since it was sent
    return SentHeader(request, "accessToken") == Client::QuibPlatformFacade::Instance().AccessToken();
  }
  static bool HasFailed(EAccountState state) {
    return state == EAccountState::LoginFailed || state == EAccountState::SocialLoginFailed ||
           state == EAccountState::Banned;
  }
  Engine::Routine SendAgainAfterLogin(SharedRequest request, Client::ErrorResponse error) {
    const AccountSystem& account = AccountSystem::Instance();
    co_await Engine::Until(
        [&account] { return account.State() == EAccountState::Connected || HasFailed(account.State()); });
    HasFailed(account.State()) ? GiveUp(error, *request) : SendAgain(request);
  }
  void GiveUp(const Client::ErrorResponse& error, Client::Request& request) {
    // Another message would replace the login's, or disturb his battle.
    const bool isQuiet = IsErrorShown() || UndecidedBattle::Instance().IsFighting();
    isQuiet && !request.DecidesBattle ? TellCaller(error, request) : HandBack(error, request);
  }

  static constexpr int32_t _maxLogins = 3;
  struct Logins {
    int32_t Count = 0;
    double LastAt = 0;  // real seconds
  };
  std::map<std::string, Logins> _vainLogins;  // by path: those since a call was last accepted there
};
static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(EFailure::Login);

}  // namespace Quib
