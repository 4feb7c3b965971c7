#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

// The name and password with which the player logs in to the server. The password is never logged.
struct LoginData {
  std::string Owner, Login, Password;  // Owner: the server's id of the player
  bool IsWhole() const { return !Owner.empty() && !Login.empty() && !Password.empty(); }
  bool operator==(const LoginData&) const = default;
};

// What players see of each other's accounts.
struct PlayerInfo {
  std::string Name;
  int32_t Rating = 0;
  std::string TitleId;
  int32_t Level = 0;
  bool operator==(const PlayerInfo&) const = default;
};

}  // namespace Quib
