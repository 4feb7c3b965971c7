#pragma once

#include <optional>
#include <string>

#include "framework/Locator/Singleton.h"

namespace Quib {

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

  std::string Name() const { return PlayerInfo ? PlayerInfo->Name : ""; }
  std::string Owner() const;                                                       // the server's id of the player
  void SetTutorialOwner(std::string owner) { _tutorialOwner = std::move(owner); }  // takes his place in the tutorial

 private:
  friend Morvent::Singleton<AccountSystem>;
  AccountSystem() = default;

  std::optional<std::string> _tutorialOwner;
};

}  // namespace Quib
