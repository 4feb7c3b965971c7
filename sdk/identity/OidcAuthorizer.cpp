#include "sdk/identity/OidcAuthorizer.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "sdk/identity/IdTokenStorage.h"
#include "sdk/identity/KestrixId.h"
#include "sdk/identity/KestrixIdApi.h"

namespace Kestrix::Identity {

static const std::string _codeVerifier = "default";

std::string AuthResult::ToText() const { return Engine::Format("[AuthResult Success={0} Error={1}]", Success, Error); }

bool OidcAuthorizer::PresentUrlToUser(const std::string& url) {
  KestrixIdLog::Verbose("Presenting URL [" + HttpParser::WithoutQuery(url) + "]");
  if (!IsHeadless) Engine::OpenAddress(url);
  return true;
}

void OidcAuthorizer::Restart() {
  if (_isLoggingIn || _isLoggingOut) Reset();
  _isLoggingIn = false;
  _resultHandler = {};
  _state = Engine::Base64(Engine::RandomBytes(32), true);
}

// ---- Signing in

void OidcAuthorizer::Login(ResultHandler resultHandler, bool forceNewSession) {
  if (auto analytics = KestrixId::Analytics()) analytics->TrackLoginStart();
  Restart();
  _isLoggingIn = true;
  _resultHandler = std::move(resultHandler);
  _isInGame = true;
  _hasLeft = false;
  ServiceBehaviourRegister::Remove(*this);
  ServiceBehaviourRegister::Add(*this);
  _running = Engine::Routines::Start(RunLogin(forceNewSession));
}

Engine::Routine OidcAuthorizer::RunLogin(bool forceNewSession) {
  co_await PrepareToPresentLoginUrl();
  _redirectUri = GetLoginRedirectUri();
  bool isShown = PresentLoginUrlToUser(LoginUrl(forceNewSession));
  if (!isShown && _isLoggingIn) FinishLogin({.Error = "Unable to open browser for authentication"});
  if (_isLoggingIn && !IsHeadless) co_await AwaitPlayer();
}

// No platform reports that a page didn't open or was closed, but in both cases the player is in the game.
Engine::Routine OidcAuthorizer::AwaitPlayer() {
  static constexpr float untilItOpens = 5, untilItsResponse = 1, longestFrame = 0.1f;
  for (float seconds = 0; seconds < (_hasLeft ? untilItsResponse : untilItOpens);) {
    co_await Engine::NextFrame();
    seconds = _isInGame ? seconds + std::min(Engine::Time::UnscaledDelta(), longestFrame) : 0;
  }
  FinishLogin({.Error = _hasLeft ? "The player has returned without signing in" : "The page didn't open"});
}
void OidcAuthorizer::HandlePresence(bool isInGame) {
  _isInGame = isInGame;
  if (!isInGame) _hasLeft = true;
}

// For a new session, the page first ends the old one, or at least asks for the password.
std::string OidcAuthorizer::LoginUrl(bool forceNewSession) const {
  const KestrixIdConfig& config = KestrixIdConfig::Current();
  auto url = [&](const std::string& prompt) {
    return config._authorizationEndpoint + "?response_type=code" + prompt +
           "&scope=address+openid+email+profile+phone+offline_access&redirect_uri=" + _redirectUri +
           "&client_id=" + config._clientId + "&state=" + _state + "&response_mode=query";
  };
  if (!forceNewSession) return url("");
  std::string token = IdTokenStorage::IdToken();
  std::string logoutUrl = token.empty() ? "" : GetLogoutUrl(token, url(""));
  return logoutUrl.empty() ? url("&prompt=login") : logoutUrl;
}

void OidcAuthorizer::HandleLoginRequest(const QueryMembers& query) {
  if (!_isLoggingIn) return;
  Engine::Routines::Stop(_running);  // the page has responded
  auto member = [&](const char* name) { return query.contains(name) ? query.at(name) : ""; };
  auto refuse = [&](const std::string& why) {
    KestrixIdLog::Write(Engine::Severity::Warning, why);
    FinishLogin({.Error = why});
  };
  if (query.empty()) return refuse("Malformed authorization response - query string was missing");
  if (query.contains("error")) return refuse("OAuth authorization error: " + member("error"));
  if (!query.contains("code") || !query.contains("state")) {
    return refuse("Malformed authorization response: query string was missing code or state");
  }
  if (member("state") != _state) return refuse("The authorization response belongs to another login");

  KestrixIdApi::ExchangeCodeForJwt(
      member("code"), _redirectUri, _codeVerifier,
      Engine::Bind(this, [this, state = _state](const std::optional<JwtResponse>& response) {
        if (!_isLoggingIn || state != _state) return;  // another login has started
        JwtResponse tokens = response.value_or(JwtResponse());
        FinishLogin(
            {.Success = !tokens.access_token.empty(), .IdToken = tokens.id_token, .AccessToken = tokens.access_token});
      }));
}

void OidcAuthorizer::HandleNativeAuthError(const NativeAuthError& error) {
  KestrixIdLog::Write(Engine::Severity::Warning, "Native authentication error: code " +
                                                     std::to_string(error.NativeErrorCode) + " desc " +
                                                     error.NativeLocalizedErrorDescription);
  if (_isLoggingIn) FinishLogin({.Error = error.NativeLocalizedErrorDescription});
  OnNativeAuthenticationError.Raise(error);
}

// The result is reported later, since the caller may then start a new login or destroy this object.
void OidcAuthorizer::FinishLogin(const AuthResult& result) {
  _isLoggingIn = false;
  ServiceBehaviourRegister::Remove(*this);
  IdTokenStorage::SetIdToken(result.IdToken);
  if (auto analytics = KestrixId::Analytics()) analytics->TrackLoginEnd(result.Success);
  Engine::RunOnMainThread([handler = std::exchange(_resultHandler, {}), result] { handler(result); }, true);
}

// ---- Signing out

void OidcAuthorizer::Logout(const std::string& idToken, Engine::Callback<void()> onComplete) {
  if (auto analytics = KestrixId::Analytics()) analytics->TrackLogoutStart();
  Restart();
  _isLoggingOut = true;
  std::string token = idToken.empty() ? IdTokenStorage::IdToken() : idToken;
  _running = Engine::Routines::Start(RunLogout(token, std::move(onComplete)));
}

Engine::Routine OidcAuthorizer::RunLogout(std::string idToken, Engine::Callback<void()> onComplete) {
  co_await PrepareToPresentLogoutUrl();
  std::string url = GetLogoutUrl(idToken, GetLogoutRedirectUrl());
  KestrixIdLog::Verbose("Signing user out via url " + HttpParser::WithoutQuery(url));
  if (!url.empty()) PresentUrlToUser(url);
  IdTokenStorage::SetIdToken("");
  onComplete();
}

std::string OidcAuthorizer::GetLogoutUrl(const std::string& idToken, const std::string& redirectUrl) const {
  static const std::string placeholder = "ID_TOKEN";
  std::string url = KestrixIdConfig::Current()._logoutUrl;
  if (url.empty()) return "";
  for (size_t at = 0; (at = url.find(placeholder, at)) != std::string::npos; at += idToken.size()) {
    url.replace(at, placeholder.size(), idToken);
  }
  return url + "&post_logout_redirect_uri=" + Engine::EscapeUrl(redirectUrl);
}

void OidcAuthorizer::HandleLogoutRequest() {
  _isLoggingOut = false;
  if (auto analytics = KestrixId::Analytics()) analytics->TrackLogoutEnd(true);
}

}  // namespace Kestrix::Identity
