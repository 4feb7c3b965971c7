#pragma once

#include <optional>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Common/Storage/IDataProvider.h"
#include "source/Common/Storage/LoginData.h"

namespace Quib {

struct BaseServiceError;

// The account that is used on this device.
class AccountDataProvider : public IDataProvider {
 public:
  // Registers a function that deletes a feature's data of an account. It is called when the account is deleted or
  // another player logs in. In the feature's file:
  //   static const AccountDataProvider::Memory _seenEvents(&ForgetSeenEvents);
  struct Memory {
    explicit Memory(void (*forget)()) { Memories().push_back(forget); }
  };

  bool HasSetPlayerName() const;
  void SavePlayerNameSet();

  // When another player logs in, also deletes the old one's access token and name. Even if the game is killed, the data
  // of the two never mixes.
  void SaveLogin(const LoginData& login, Engine::Callback<void()> success = {},
                 Engine::Callback<void(const BaseServiceError&)> failure = {});
  std::optional<LoginData> GetLogin() const;
  void SavePlayerInfo(const PlayerInfo& playerInfo);
  std::optional<PlayerInfo> GetPlayerInfo() const;
  void SaveAccessToken(const std::string& accessToken);
  std::string GetAccessToken() const;
  bool HasAccessToken() const;
  void DeleteAccessToken();

  void DeleteAccount(Engine::Callback<void()> success = {});
  void Save() override;
  void DeleteAll() override;
  void Reset() {}

  // Never stored.
  void SetSocialOwner(std::string socialOwner) { _socialOwner = std::move(socialOwner); }
  const std::string& GetSocialOwner() const { return _socialOwner; }

 private:
  static std::vector<void (*)()>& Memories();
  static void Forget();
  std::string _socialOwner;
};
using IAccountDataProvider = AccountDataProvider;

}  // namespace Quib
