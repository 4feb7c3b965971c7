/*
 * Declares two social profiles behind the same interface. The first waits for a signed answer from
 * the native side, which it receives as a listener, and reports through its event. The second has
 * no platform behind it and gives fixed answers at once, so that callers need no special case for
 * it.
 */
#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Native/Unused/MorventNative.h"
#include "source/Game/Account/ISocialProfile.h"

namespace Quib {

// The player's account with Game Center, which proves it by a signature.
class SocialProfileGameCenter : public BaseMorventNative, public ISocialProfile {
 public:
  static constexpr float Timeout = 10;  // game seconds for a sign-in
  // Looked for as a part of the native error text, so extra words around it do no harm, but a
  // different wording turns the result from `Disabled` into `Failure`.
  static constexpr std::string_view SOCIAL_LOGIN_DISABLED_ERROR_MESSAGE =
      "The requested operation has been canceled or disabled by the user.";

  ESocialConnectionState ConnectionState() const override { return _connectionState; }
  bool IsAuthenticated() const override { return _connectionState == ESocialConnectionState::Authenticated; }
  // Matches the two achievement methods below, which do nothing in this class.
  bool AchievementsEnabled() const override { return false; }
  ExternalProfileInfo ProfileInfo() const override;
  Engine::Event<ESocialProfileAuthenticationResult>& OnAuthenticationResult() override {
    return _onAuthenticationResult;
  }
  void Init() override;
  void Authenticate() override;
  // Calls back before it returns and starts no sign-in; the text is the same whether or not the
  // player is signed in. The real proof is in `GetSocialCredentials`.
  void GenerateNewAccessToken(Engine::Callback<void(const std::string&)> callback) override { callback(_token); }
  void ReportAchievement(const std::string&) override {}
  void ShowAchievementUI() override {}
  std::optional<SocialCredentials> GetSocialCredentials() override;

  void OnUserInfoRequestSuccess(const MorventUserInfo& userInfo) override;
  void OnNativeError(const std::string& error) override;

 private:
  static constexpr const char* _token = "GameCenter";  // a stand-in: callers expect a token, but the platform has none

  Engine::Routine SignIn();
  void ProcessAuthentication(bool isSuccess);
  void Fail(ESocialProfileAuthenticationResult result);

  Engine::Event<ESocialProfileAuthenticationResult> _onAuthenticationResult;
  ESocialConnectionState _connectionState = ESocialConnectionState::None;
  Engine::RoutineHandle _signIn;
  // Filled by the native answer and read when the credentials are built; `Init` empties it.
  MorventUserInfo _userInfo;
};

// Where there is no platform: nobody is ever signed in.
class SocialProfileEditor : public Engine::Object, public ISocialProfile {
 public:
  // Never changes, so code that waits for `Authenticated` here would wait forever.
  ESocialConnectionState ConnectionState() const override { return ESocialConnectionState::Initialized; }
  bool IsAuthenticated() const override { return false; }
  bool AchievementsEnabled() const override { return false; }
  ExternalProfileInfo ProfileInfo() const override { return {}; }
  Engine::Event<ESocialProfileAuthenticationResult>& OnAuthenticationResult() override {
    return _onAuthenticationResult;
  }
  // Raised within the call, so a listener must be registered before `Init` to hear it.
  void Init() override { _onAuthenticationResult.Raise(ESocialProfileAuthenticationResult::Disabled); }
  void Authenticate() override {}
  // The empty token means failure, as it does for a sign-in with Google Play.
  void GenerateNewAccessToken(Engine::Callback<void(const std::string&)> callback) override { callback(""); }
  void ReportAchievement(const std::string&) override {}
  void ShowAchievementUI() override {}
  std::optional<SocialCredentials> GetSocialCredentials() override { return std::nullopt; }

 private:
  Engine::Event<ESocialProfileAuthenticationResult> _onAuthenticationResult;
};

}  // namespace Quib
