/*
 * Signs the player in with Game Center in two steps: the platform authenticates the local user,
 * then the native side delivers the signed user info. A routine waits for both by watching
 * `_connectionState`, which becomes `Authenticated` only when the user info is there. Errors and
 * the timeout end in `Fail`, which stops the routine and raises the result.
 */
#include "source/Game/Account/Unused/SocialProfileGameCenter.h"

#include "engine/device/Bridge.h"
#include "engine/render/Texture.h"
#include "protocol/external_login.h"

namespace Quib {

using Result = ESocialProfileAuthenticationResult;
using State = ESocialConnectionState;

static std::string LocalUser(const char* fact) {
  return Engine::Bridge::Call(std::string("Social.LocalUser.") + fact).ToText();
}

void SocialProfileGameCenter::Init() {
  if (_connectionState != State::None && _connectionState != State::Error) {
    return _onAuthenticationResult.Raise(Result::Disabled);
  }
  // Clears the signature data of an earlier attempt, so that it can't be mixed with the new one.
  _userInfo = {};
  Authenticate();
}

void SocialProfileGameCenter::Authenticate() {
  Engine::Routines::Stop(_signIn);
  _signIn = Engine::Routines::Start(SignIn());
}

Engine::Routine SocialProfileGameCenter::SignIn() {
  _connectionState = State::Initializing;
  Engine::Bridge::CallAsync(
      "Social.LocalUser.Authenticate", {},
      Engine::Bind(this, [this](Engine::Any response) { ProcessAuthentication(response.ToBool()); }), false);
  // The time is added after the wait and compared with `>=`, so a sum of exactly 10 s already
  // fails, even if the state changed in that same frame.
  for (float time = 0; _connectionState != State::Authenticated;) {
    co_await Engine::EndOfFrame();
    time += Engine::Time::Delta();
    if (time >= Timeout) co_return Fail(Result::TimedOut);
  }
  // Asks the platform once more, since the state only says that the user info arrived.
  if (!Engine::Bridge::Call("Social.LocalUser.IsAuthenticated", {}, false).ToBool()) co_return Fail(Result::Failure);
  _onAuthenticationResult.Raise(Result::Success);
}

void SocialProfileGameCenter::ProcessAuthentication(bool isSuccess) {
  if (!isSuccess) return Fail(Result::Failure);
  // The listener has to be in place before the request, as the answer comes through it.
  MorventNative::AddListener(*this);
  MorventNative::RequestUserInfo();
}

void SocialProfileGameCenter::OnUserInfoRequestSuccess(const MorventUserInfo& userInfo) {
  _userInfo = userInfo;
  // Set after `_userInfo`, so that whoever sees `Authenticated` also finds the signature data.
  _connectionState = State::Authenticated;
  MorventNative::RemoveListener(*this);
}

void SocialProfileGameCenter::OnNativeError(const std::string& error) {
  // The native side gives only a text, so a refusal by the user is told from other errors by
  // searching for a known sentence in it.
  const bool isDisabled = error.find(SOCIAL_LOGIN_DISABLED_ERROR_MESSAGE) != std::string::npos;
  MorventNative::RemoveListener(*this);
  Fail(isDisabled ? Result::Disabled : Result::Failure);
}

void SocialProfileGameCenter::Fail(Result result) {
  // Ends the waiting loop, which would otherwise report a timeout later as a second result.
  Engine::Routines::Stop(_signIn);
  _connectionState = State::Error;
  _onAuthenticationResult.Raise(result);
}

ExternalProfileInfo SocialProfileGameCenter::ProfileInfo() const {
  return {.ConnectionType = ESocialConnection::GAME_CENTER,
          .UserId = LocalUser("Id"),
          .AccessToken = _token,
          .Name = LocalUser("UserName"),
          .Picture = Engine::Bridge::Call("Social.LocalUser.Image").As<Engine::Texture>()};
}

std::optional<SocialCredentials> SocialProfileGameCenter::GetSocialCredentials() {
  using enum Client::TExternalProviderParameters;
  // The server needs the key's address, the timestamp, the salt and the signature together to
  // check the player id; they come from one user info answer.
  return SocialCredentials{{EXTERNAL_PROVIDER_ACCOUNT_IDENTIFIER, LocalUser("Id")},
                           {APPLE_GAME_CENTER_SOCIAL_CRED_PUBLIC_KEY_URL, _userInfo.PublicKeyUrl},
                           {APPLE_GAME_CENTER_SOCIAL_CRED_TIMESTAMP, _userInfo.Timestamp},
                           {APPLE_GAME_CENTER_SOCIAL_CRED_SALT, _userInfo.Salt},
                           {APPLE_GAME_CENTER_SOCIAL_CRED_SIGNATURE, _userInfo.Signature}};
}

}  // namespace Quib
