#pragma once

#include <map>
#include <optional>

#include "engine/core/Callback.h"
#include "source/Game/Account/ExternalProfileInfo.h"

namespace Quib {

namespace Client {
enum class TExternalProviderParameters : int32_t;
}

ENUM(ESocialConnectionState, None = 0, Initializing = 1, Authenticating = 2, Initialized = 3, Authenticated = 4,
     Error = 5);
ENUM(ESocialProfileAuthenticationResult, Success = 0, Failure = 1, TimedOut = 2, Disabled = 3);

using SocialCredentials = std::map<Client::TExternalProviderParameters, std::string>;

// The player's account with the platform that the game runs on.
struct ISocialProfile {
  virtual ~ISocialProfile() = default;
  virtual ESocialConnectionState ConnectionState() const = 0;
  virtual bool IsAuthenticated() const = 0;
  virtual bool AchievementsEnabled() const = 0;
  virtual ExternalProfileInfo ProfileInfo() const = 0;
  virtual Engine::Event<ESocialProfileAuthenticationResult>& OnAuthenticationResult() = 0;
  virtual void Init() = 0;  // signs in without asking the player; always ends in a result
  virtual void Authenticate() = 0;
  virtual void GenerateNewAccessToken(Engine::Callback<void(const std::string&)> callback) = 0;  // "": refused
  virtual void ReportAchievement(const std::string& achievementId) = 0;
  virtual void ShowAchievementUI() = 0;
  virtual std::optional<SocialCredentials> GetSocialCredentials() = 0;  // empty: signed out
};

}  // namespace Quib
