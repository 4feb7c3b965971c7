/*
 * Signs the player in through the platform bridge and fetches the code that serves as the access
 * token. A routine starts the attempt and then looks at `_connectionState` every frame, while the
 * bridge's answers arrive in callbacks that change that state and pass the token on. Both sides
 * share `_time`: the routine advances it, and the callbacks drop an answer once it is past
 * `Timeout`. A new attempt stops the routine of the one before.
 */
#include "source/Game/Account/SocialProfileGooglePlay.h"

#include "engine/device/Bridge.h"
#include "engine/render/Texture.h"
#include "protocol/external_login.h"

namespace Quib {

using Result = ESocialProfileAuthenticationResult;
using State = ESocialConnectionState;

static bool IsSignedIn() { return Engine::Bridge::Call("PlayGames.IsAuthenticated", {}, false).ToBool(); }
static std::string UserId() { return Engine::Bridge::Call("PlayGames.UserId").ToText(); }

// ---- Signing in

void SocialProfileGooglePlay::Init() {
  // A repeated call during or after a sign-in starts nothing and only reports `Disabled`; the
  // state stays as it was.
  if (_connectionState != State::None && _connectionState != State::Error) {
    return _onAuthenticationResult.Raise(Result::Disabled);
  }
  _connectionState = State::Initializing;
  Authenticate();
}

void SocialProfileGooglePlay::GenerateNewAccessToken(TokenHandler callback) {
  // The old routine must end first, or two loops would advance `_time` together and each raise its
  // own result.
  Engine::Routines::Stop(_signIn);
  PassToken("");  // to the previous caller, whose callback is replaced now
  _waitsForToken = std::move(callback);
  _signIn = Engine::Routines::Start(SignIn());
}

Engine::Routine SocialProfileGooglePlay::SignIn() {
  _connectionState = State::Authenticating;
  // A player who is already signed in skips the platform's dialogue, but a new code is still
  // requested.
  if (IsSignedIn()) {
    RequestServerSideAccess();
  } else {
    Engine::Bridge::CallAsync("PlayGames.Authenticate", {}, Engine::Bind(this, [this](Engine::Any status) {
                                // After a timeout `_time` keeps its last value, just above the
                                // limit, and so marks the attempt as over until the next loop sets
                                // it to 0.
                                if (_time > Timeout) return;
                                if (status.IsNone()) return GiveUp();
                                if (status.ToText() == "Success") return RequestServerSideAccess();
                                _connectionState = State::Initialized;
                                PassToken("");
                              }));
  }
  // Only `Authenticated` ends the loop early. With frames of 0.5 s, a `_time` of 10.0 still waits
  // and 10.5 times out.
  for (_time = 0; _connectionState != State::Authenticated; _time += Engine::Time::Delta()) {
    if (_time > Timeout) {
      _connectionState = State::Initialized;
      PassToken("");
      _onAuthenticationResult.Raise(Result::TimedOut);
      co_return;
    }
    co_await Engine::NextFrame();
  }
  _onAuthenticationResult.Raise(Result::Success);
}

// There is no platform here that can sign the player in.
void SocialProfileGooglePlay::GiveUp() {
  if (_connectionState != State::Authenticating) return;
  // Without this the loop would run on and raise `TimedOut` after the `Disabled` below.
  Engine::Routines::Stop(_signIn);
  _connectionState = State::Initialized;
  PassToken("");
  _onAuthenticationResult.Raise(Result::Disabled);
}

void SocialProfileGooglePlay::RequestServerSideAccess() {
  Engine::Bridge::CallAsync("PlayGames.RequestServerSideAccess", {true}, Engine::Bind(this, [this](Engine::Any code) {
                              if (_time > Timeout) return;
                              _authToken = code.ToText();
                              // An empty code counts as a failure. The state is set before the
                              // token is passed, so that the callback already sees the outcome.
                              _connectionState = _authToken.empty() ? State::Initialized : State::Authenticated;
                              PassToken(_authToken);
                            }));
}

// ---- The signed-in player

ExternalProfileInfo SocialProfileGooglePlay::ProfileInfo() const {
  ExternalProfileInfo info;
  info.ConnectionType = ESocialConnection::GOOGLE_PLAY;
  // The id, name and picture are asked of the platform on each call; only the token comes from the
  // last sign-in.
  info.UserId = UserId();
  info.AccessToken = _authToken;
  info.Name = Engine::Bridge::Call("PlayGames.UserName").ToText();
  info.Picture = Engine::Bridge::Call("PlayGames.UserImage").As<Engine::Texture>();
  return info;
}

std::optional<SocialCredentials> SocialProfileGooglePlay::GetSocialCredentials() {
  using enum Client::TExternalProviderParameters;
  if (IsSignedIn()) {
    return SocialCredentials{{EXTERNAL_PROVIDER_ACCOUNT_IDENTIFIER, UserId()}, {EXTERNAL_VALIDATION_TOKEN, _authToken}};
  }
  // The sign-in takes several frames, so this call returns nothing and the caller has to ask again
  // later.
  Authenticate();
  return std::nullopt;
}

void SocialProfileGooglePlay::ReportAchievement(const std::string& achievementId) {
  if (IsSignedIn()) Engine::Bridge::Call("PlayGames.ReportProgress", {achievementId, 100.0});
}
void SocialProfileGooglePlay::ShowAchievementUI() { Engine::Bridge::Call("PlayGames.ShowAchievementsUI"); }

}  // namespace Quib
