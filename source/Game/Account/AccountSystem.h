#pragma once

#include <optional>

#include "framework/Locator/Singleton.h"
#include "source/Common/Storage/LoginData.h"
#include "source/Game/Account/ISocialProfile.h"

namespace Quib {

// How far the login has come.
ENUM(EAccountState, Uninitialized = 0, CheckSocial = 1, Connected = 2, LoadCredentials = 3, Login = 4, LoginFailed = 5,
     SocialLogin = 6, SocialLoginFailed = 7, Banned = 8, ValidateToken = 9, TokenExpired = 10, AlphaExternalLogin = 11,
     AlphaLogin = 12, AlphaAccountMigration = 13);

namespace Account {
class StateMachine;
}
class AccountService;
class SocialProfileGooglePlay;

struct ConnectionEstablished {};  // a message: the player is logged in

// The player's account.
class AccountSystem : public Morvent::Singleton<AccountSystem> {
 public:
  using Done = Engine::Callback<void(bool isSuccess)>;
  using SocialConnections = std::map<ESocialConnection, std::string>;  // the player's id at each provider
  // If the provider's account is already linked with another player, `otherLogin` and `otherPlayer` are that player's.
  using BindHandler = Engine::Callback<void(bool isSuccess, const std::optional<ExternalProfileInfo>& profile,
                                            const std::optional<LoginData>& otherLogin,
                                            const std::optional<Quib::PlayerInfo>& otherPlayer)>;
  using ProfileHandler = Engine::Callback<void(const std::optional<ExternalProfileInfo>&)>;

  std::optional<LoginData> AccountData;
  std::optional<Quib::PlayerInfo> PlayerInfo;  // once the player has logged in

  ~AccountSystem();

  // ---- The login
  EAccountState State() const;
  void Login();         // also to try again after a failure
  void RefreshToken();  // when the server no longer accepts the access token: deletes it and logs in again
  void Reset();         // together with the game
  void UseAccount(const std::optional<LoginData>& login);  // makes this the player of the running game; stores nothing
  // Replaces a stored login only by a complete one. needsRestart: resets the game, so that it goes on as this player.
  void SaveLogin(const std::optional<LoginData>& login, const std::string& token,
                 const std::optional<Quib::PlayerInfo>& playerInfo, bool needsRestart);

  // ---- The player
  std::string Name() const { return PlayerInfo ? PlayerInfo->Name : ""; }
  std::string TitleId() const { return PlayerInfo ? PlayerInfo->TitleId : ""; }
  std::string Owner() const;  // the server's id of the player
  // The player's own id, even while the tutorial uses another owner in its place. SetTutorialOwner without a value ends
  // that.
  std::string OwnId() const { return AccountData ? AccountData->Owner : ""; }
  void SetTutorialOwner(std::optional<std::string> owner) { _tutorialOwner = std::move(owner); }
  bool IsPlayerId(const std::string& id) const { return AccountData && AccountData->Owner == id; }
  void UpdatePlayerName(const std::string& name);
  void ChangePlayerName(const std::string& name, Done callback);

  // ---- Accounts at other providers. force: takes the account from the player with whom it is linked.
  ISocialProfile& SocialProfile();
  void GetSocialConnections(const std::string& owner, Engine::Callback<void(const SocialConnections&)> onComplete);
  void BindGooglePlayGames(bool force, BindHandler callback);
  void UnbindGooglePlayGames(Done callback);
  void BindGameCenter(bool force, BindHandler callback);
  void UnbindGameCenter(Done callback);
  void BindKestrixId(bool force, BindHandler callback);
  void UnbindKestrixId(const ExternalProfileInfo& profile, Done callback);
  bool IsKestrixIdSignedIn() const;
  void GetKestrixIdCredentials(bool forceLogin, ProfileHandler onComplete);
  void BindFacebook(bool force, BindHandler callback);
  void UnbindFacebook(const ExternalProfileInfo& profile, Done callback);
  bool IsFacebookSignedIn() const;
  void GetFacebookCredentials(bool allowLogin, ProfileHandler onComplete);
  bool IsAppleSignedIn() const;

 private:
  friend Morvent::Singleton<AccountSystem>;
  AccountSystem();

  Engine::Owned<Account::StateMachine> _fsm;
  Engine::Owned<SocialProfileGooglePlay> _socialProfile;
  std::optional<std::string> _tutorialOwner;
  Engine::Ref<AccountService> _service;  // of the current login; null after a reset of the game
};

}  // namespace Quib
