#pragma once

#include <string>

namespace Kestrix::Identity {

// Stores the token of the signed-in player, so that it can't be read from the device's storage.
struct IdTokenStorage {
  static std::string IdToken();  // "" if there is none or the login has expired
  static void SetIdToken(const std::string& token);
};

}  // namespace Kestrix::Identity
