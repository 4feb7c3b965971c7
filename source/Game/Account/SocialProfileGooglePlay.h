/*
 * Declares a social profile whose sign-in runs over several frames and ends in two ways: a token
 * for the one waiting callback, and a result event for all listeners. `Authenticate` is the same
 * sign-in without a callback, so its outcome shows only in the event and the connection state.
 */
#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Account/ISocialProfile.h"

namespace Quib {

// The player's account with Google Play Games.
class SocialProfileGooglePlay : public Engine::Object, public ISocialProfile {
 public:
  static constexpr float Timeout = 10;  // game seconds for a sign-in; a later result is ignored

  ESocialConnectionState ConnectionState() const override { return _connectionState; }
  bool IsAuthenticated() const override { return _connectionState == ESocialConnectionState::Authenticated; }
  bool AchievementsEnabled() const override { return true; }
  ExternalProfileInfo ProfileInfo() const override;
  Engine::Event<ESocialProfileAuthenticationResult>& OnAuthenticationResult() override {
    return _onAuthenticationResult;
  }
  void Init() override;
  void Authenticate() override { GenerateNewAccessToken({}); }
  void GenerateNewAccessToken(Engine::Callback<void(const std::string&)> callback) override;
  void ReportAchievement(const std::string& achievementId) override;
  void ShowAchievementUI() override;
  std::optional<SocialCredentials> GetSocialCredentials() override;

 private:
  using TokenHandler = Engine::Callback<void(const std::string&)>;
  Engine::Routine SignIn();
  void GiveUp();
  void RequestServerSideAccess();
  // The member is emptied before the callback runs. A callback that starts another sign-in can
  // therefore store a new one here without losing it, and no callback is called twice.
  void PassToken(const std::string& token) { std::exchange(_waitsForToken, {})(token); }

  Engine::Event<ESocialProfileAuthenticationResult> _onAuthenticationResult;
  ESocialConnectionState _connectionState = ESocialConnectionState::None;
  Engine::RoutineHandle _signIn;
  float _time = 0;  // since the sign-in began
  std::string _authToken;
  TokenHandler _waitsForToken;  // called once, with "" if the sign-in fails
};

}  // namespace Quib
