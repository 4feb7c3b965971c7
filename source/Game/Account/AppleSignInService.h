#pragma once

#include "source/Game/Account/AccountSystem.h"

namespace Quib {

// The player's account with Apple. This platform can't sign in to it. It only knows whether the player once has.
struct AppleSignInService {
  static bool IsAppleSignedIn();
  static void LoadAppleCredentials(bool /*shouldLogin*/, AccountSystem::ProfileHandler /*onComplete*/) {}
  static void Login(AccountSystem::ProfileHandler /*onSuccess*/, Engine::Callback<void()> onFailure) { onFailure(); }
  static void UpdateCredentialsState(AccountSystem::ProfileHandler onComplete) { onComplete({}); }
};

}  // namespace Quib
