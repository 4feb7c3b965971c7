#pragma once

#include <optional>
#include <string>

#include "framework/Locator/Singleton.h"

namespace Quib {

// How far the login has come.
ENUM(EAccountState, Uninitialized = 0, CheckSocial = 1, Connected = 2, LoadCredentials = 3, Login = 4, LoginFailed = 5,
     SocialLogin = 6, SocialLoginFailed = 7, Banned = 8, ValidateToken = 9, TokenExpired = 10, AlphaExternalLogin = 11,
     AlphaLogin = 12, AlphaAccountMigration = 13);

struct ConnectionEstablished {};  // a message: the player is logged in

// What players see of each other's accounts.
struct PlayerInfo {
  std::string Name;
  int32_t Rating = 0;
  std::string TitleId;
  int32_t Level = 0;
  bool operator==(const PlayerInfo&) const = default;
};

// The player's account.
class AccountSystem : public Morvent::Singleton<AccountSystem> {
 public:
  std::optional<Quib::PlayerInfo> PlayerInfo;  // once the player has logged in

  EAccountState State() const;
  void Login();         // also once more, where it has failed
  void RefreshToken();  // the server knows the access token no more: forgets it and logs in again

  std::string Name() const { return PlayerInfo ? PlayerInfo->Name : ""; }
  std::string Owner() const;                                                       // the server's id of the player
  void SetTutorialOwner(std::string owner) { _tutorialOwner = std::move(owner); }  // takes his place in the tutorial

 private:
  friend Morvent::Singleton<AccountSystem>;
  AccountSystem() = default;

  std::optional<std::string> _tutorialOwner;
};

}  // namespace Quib
