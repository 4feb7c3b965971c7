#include "framework/Frames/EventProxy.h"
#include "protocol/error_codes.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Requests/RetryingErrorHandler.h"
#include "source/Game/Requests/TransportErrorHandlers.h"

namespace Quib {

using enum Client::TECustomErrorType;

// The server no longer accepts the access token. One new login serves all requests that were refused for it.
class TokenTimeoutHandler : public RetryingErrorHandler {
 public:
  bool CanHandle(const Client::ErrorResponse& error) const override {
    return error.Code == 401 || IsRefusal(error, ERROR_INVALID_ACCESS_TOKEN) ||
           IsRefusal(error, ERROR_EXPIRED_ACCESS_TOKEN) || IsRefusal(error, ERROR_AUTHENTICATION_UNAUTHORIZED);
  }
  void Handle(const Client::ErrorResponse& error, Client::Request& request) override {
    // A login can't wait for a login: its sender decides what comes next.
    if (IsLogin(request)) return request.OnErrorCallback(error);
    if (CountFailure(request) > _maxLogins) return request.OnErrorCallback(error);  // another login won't help either
    AccountSystem& account = AccountSystem::Instance();
    if (account.State() == EAccountState::Connected && HasPresentToken(request)) {
      account.RefreshToken();
    } else if (HasFailed(account.State())) {
      account.Login();
    }
    Morvent::EventProxy::StartCoroutine(SendAgainAfterLogin(request.shared_from_this(), error));
  }

 private:
  static bool HasPresentToken(const Client::Request& request) {  // false: there was a new login since it was sent
    auto sent = request.Headers.find("accessToken");
    std::string token = sent == request.Headers.end() ? "" : sent->second;
    return token == Client::QuibPlatformFacade::Instance().AccessToken();
  }
  static bool HasFailed(EAccountState state) {
    return state == EAccountState::LoginFailed || state == EAccountState::SocialLoginFailed ||
           state == EAccountState::Banned;
  }
  Engine::Routine SendAgainAfterLogin(SharedRequest request, Client::ErrorResponse error) {
    const AccountSystem& account = AccountSystem::Instance();
    co_await Engine::Until(
        [&account] { return account.State() == EAccountState::Connected || HasFailed(account.State()); });
    if (HasFailed(account.State())) {
      request->OnErrorCallback(error);
    } else {
      SendAgain(request);
    }
  }

  static constexpr int32_t _maxLogins = 3;
};
static const TransportErrorHandlers::Entry<TokenTimeoutHandler> _entry(4);

}  // namespace Quib
