#pragma once

#include <string>

namespace Kestrix::Identity {

// The proof that the player is signed in, kept where nobody reads it off the device.
struct IdTokenStorage {
  static std::string IdToken();  // "": none, or the login was too long ago
  static void SetIdToken(const std::string& token);
};

}  // namespace Kestrix::Identity
