#include "sdk/helpshiftx/HelpshiftAuthHandler.h"

#include "engine/core/Error.h"
#include "sdk/helpshiftx/HelpshiftApi.h"

namespace Kestrix::HelpshiftX {

void HelpshiftAuthHandler::Login(const std::string& userId) {
  Logout();
  AttemptLogin({.UserId = userId});
}
void HelpshiftAuthHandler::AddUserInfo(const std::string& userName, const std::string& userEmail) {
  std::string userId = _pending ? _pending->UserId : UserId();
  Logout();
  AttemptLogin({.UserId = userId, .UserEmail = userEmail, .UserName = userName});
}
void HelpshiftAuthHandler::Logout() {
  _pending = nullptr;
  if (!std::exchange(_loggedIn, std::nullopt)) return;
  DedicatedLogoutAction();
}

void HelpshiftAuthHandler::AttemptLogin(UserAuthData user) {
  if (user.UserId.empty()) return;
  if (!_config.EnableUserVerification()) return ExecuteLogin(std::move(user));
  _pending = std::make_shared<UserAuthData>(std::move(user));
  RequestToken();
}
void HelpshiftAuthHandler::ExecuteLogin(UserAuthData user) {
  _pending = nullptr;
  _loggedIn = std::move(user);
  DedicatedLoginAction(*_loggedIn);
}

// ---- Authentication token

void HelpshiftAuthHandler::SetOnAuthTokenRequested(TokenProvider provider) {
  _onAuthTokenRequested = std::move(provider);
  RequestToken();
}

void HelpshiftAuthHandler::RequestToken() {
  if (!_pending || !_onAuthTokenRequested) return;
  Pending request = _pending;  // copied, since the provider may answer immediately
  _onAuthTokenRequested(HelpshiftAuthTokenArgs(request->UserId, request->UserEmail),
                        Engine::Bind(this, [this, request](const std::string& token) { HandleToken(request, token); }));
}

// Ignores a token that arrives after a newer login or a logout.
void HelpshiftAuthHandler::HandleToken(const Pending& request, const std::string& token) {
  if (token.empty()) throw Engine::ArgumentError("Received null Auth token.");
  if (request != _pending) return;
  UserAuthData user = *request;
  user.UserAuthToken = token;
  ExecuteLogin(std::move(user));
}

}  // namespace Kestrix::HelpshiftX
