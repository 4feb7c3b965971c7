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
  using SocialConnections = std::map<ESocialConnection, std::string>;  // the provider's id of the player
  // Hears the account of another player, when the provider's belongs to him already.
  using BindHandler = Engine::Callback<void(bool isSuccess, const std::optional<ExternalProfileInfo>& profile,
                                            const std::optional<LoginData>& otherLogin,
                                            const std::optional<Quib::PlayerInfo>& otherPlayer)>;
  using ProfileHandler = Engine::Callback<void(const std::optional<ExternalProfileInfo>&)>;

  std::optional<LoginData> AccountData;
  std::optional<Quib::PlayerInfo> PlayerInfo;  // once the player has logged in

  ~AccountSystem();

  // ---- The login
  EAccountState State() const;
  void Login();         // also once more, where the login has failed
  void RefreshToken();  // the server knows the access token no more: forgets it and logs in again
  void Reset();         // with the game
  void TakeAccount(const std::optional<LoginData>& login);  // from now on it is this player's device
  // needsRestart: the game goes on as that player.
  void SaveLogin(const std::optional<LoginData>& login, const std::string& token,
                 const std::optional<Quib::PlayerInfo>& playerInfo, bool needsRestart);

  // ---- The player
  std::string Name() const { return PlayerInfo ? PlayerInfo->Name : ""; }
  std::string TitleId() const { return PlayerInfo ? PlayerInfo->TitleId : ""; }
  std::string Owner() const;  // the server's id of the player
  // His own, also while another one takes his place in the tutorial. None: nobody does.
  std::string OwnId() const { return AccountData ? AccountData->Owner : ""; }
  void SetTutorialOwner(std::optional<std::string> owner) { _tutorialOwner = std::move(owner); }
  bool IsPlayerId(const std::string& id) const { return AccountData && AccountData->Owner == id; }
  void UpdatePlayerName(const std::string& name);
  void ChangePlayerName(const std::string& name, Done callback);

  // ---- His accounts elsewhere. force: it is taken from the player who has it.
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
  Engine::Ref<AccountService> _service;  // by which the present login asks
};

}  // namespace Quib
