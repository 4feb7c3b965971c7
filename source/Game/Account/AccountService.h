#pragma once

#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/ServiceCaller.h"

namespace Quib {

namespace Client {
enum class TExternalProvider : int32_t;
}

// The server's side of the player's account.
class AccountService : public ServiceCaller {
 public:
  using ServiceCaller::ServiceCaller;
  using LoginHandler = Engine::Callback<void(const std::optional<LoginData>& login,
                                             const std::optional<PlayerInfo>& playerInfo, const std::string& token)>;
  using FailureHandler = Engine::Callback<bool(const Client::ErrorResponse&)>;  // true if the error needn't be shown

  static AccountService& Instance();  // created again after a reset of the game

  // Without a login the server registers a new player.
  void Login(const std::optional<LoginData>& loginData, LoginHandler success, FailureHandler failure);
  void SocialLogin(Client::TExternalProvider provider, const SocialCredentials& parameters, LoginHandler success,
                   FailureHandler failure);
  void XsollaSocialLogin(const SocialCredentials& parameters, LoginHandler success, FailureHandler failure);
  void CheckValidAccessToken(const std::string& owner, Engine::Callback<void(bool isValid)> success,
                             Engine::Callback<void()> failure);

  void ChangePlayerName(const std::string& name, AccountSystem::Done callback);
  void GetSocialConnections(const std::string& owner,
                            Engine::Callback<void(const AccountSystem::SocialConnections&)> success,
                            Engine::Callback<void()> failure);
  void RequestBindExternal(bool force, const SocialCredentials& parameters, Client::TExternalProvider provider,
                           const ExternalProfileInfo& profile, AccountSystem::BindHandler callback);
  void RequestUnbindExternal(Client::TExternalProvider provider, const ExternalProfileInfo& profile,
                             AccountSystem::Done callback);
  void Unbind(Client::TExternalProvider provider, const SocialCredentials& parameters, AccountSystem::Done callback);

 private:
  template <class TResponse, class TPlayer>
  void HandleLogin(const TResponse& response, const TPlayer& player, double start, const char* tag,
                   const LoginHandler& success, const FailureHandler& failure);
  void HandleLoginFailure(const Client::ErrorResponse& error, const FailureHandler& failure);
  void FetchPlayer();
  void FetchTeamsSince(int64_t lastTeamUpdatedAt);
  Engine::Routine ProcessAccessTasks();
};

}  // namespace Quib
