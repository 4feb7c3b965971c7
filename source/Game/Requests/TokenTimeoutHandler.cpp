#include "framework/Frames/EventProxy.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/UndecidedBattle.h"

namespace Quib {

// Handles requests that are refused because the server no longer accepts the access token. Logs in once for all of
// them, then resends them.
class TokenTimeoutHandler : public WaitAndRetryErrorHandler {
 public:
  TokenTimeoutHandler() {
    Client::QuibPlatformFacade::Instance().OnRequestQueueUpdated.Add(
        Engine::Bind<&TokenTimeoutHandler::HandleQueue>(this));
  }

 private:
  using Action = Client::QuibServiceFacade::RequestQueueUpdateAction;

  void Retry(const Client::ErrorResponse& error, Client::Request& request) override {
    AccountSystem& account = AccountSystem::Instance();
    const bool isConnected = account.State() == EAccountState::Connected;
    if (isConnected ? HasPresentToken(request) : HasFailed(account.State())) {
      if (!MayHelp(request)) return HandleUselessLogin(error, request);
      isConnected ? account.RefreshToken() : account.Login();
    }
    Morvent::EventProxy::StartCoroutine(ResendAfterLogin(request.shared_from_this(), error));
  }

  void HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action) {
    if (action == Action::RequestDequeuedSuccess) _uselessLogins.erase(request->GetPath());
  }
  // Whether another login is worth trying. Logins are counted by the path of the refused call, because a login sends
  // new calls of its own, which may be refused, too. A call that decides a battle is resent for a minute anyway, and
  // the server may accept the last login within that time.
  bool MayHelp(const Client::Request& request) {
    const bool isRetriedForLong = request.Rules.IsBattleCritical;
    auto& [count, lastAt] = _uselessLogins[request.GetPath()];
    if (Engine::Time::Real() - lastAt > (isRetriedForLong ? 15 : 60)) count = 0;
    if (count >= (isRetriedForLong ? 1 : _maxLogins)) return false;
    ++count;
    lastAt = Engine::Time::Real();
    return true;
  }
  static bool HasPresentToken(const Client::Request& request) {  // false if there was a login after it was sent
    return SentHeader(request, "accessToken") == Client::QuibPlatformFacade::Instance().AccessToken();
  }
  static bool HasFailed(EAccountState state) {
    return state == EAccountState::LoginFailed || state == EAccountState::SocialLoginFailed ||
           state == EAccountState::Banned;
  }
  Engine::Routine ResendAfterLogin(SharedRequest request, Client::ErrorResponse error) {
    const AccountSystem& account = AccountSystem::Instance();
    co_await Engine::Until(
        [&account] { return account.State() == EAccountState::Connected || HasFailed(account.State()); });
    HasFailed(account.State()) ? HandleUselessLogin(error, *request) : Resend(request);
  }
  void HandleUselessLogin(const Client::ErrorResponse& error, Client::Request& request) {
    if (request.Rules.IsBattleCritical) return CountAsUnanswered(error, request);
    // Another message would replace that of the failed login, or disturb the player's battle.
    const bool isQuiet = IsErrorShown() || UndecidedBattle::Instance().IsFighting();
    isQuiet ? FailQuietly(error, request) : request.OnErrorCallback(error);
  }

  static constexpr int32_t _maxLogins = 3;
  struct Logins {
    int32_t Count = 0;
    double LastAt = 0;  // real seconds
  };
  std::map<std::string, Logins> _uselessLogins;  // by path: logins without effect since a call last succeeded there
};
static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(EFailure::Login);

}  // namespace Quib
