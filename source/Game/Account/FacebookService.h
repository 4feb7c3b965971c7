#pragma once

#include "engine/scene/Component.h"
#include "source/Game/Account/AccountSystem.h"

namespace Quib {

// The player's account with Facebook. If the player refuses, the handlers get no profile.
class FacebookService : public Engine::Component {
 public:
  static void Initialize();
  static Engine::Ref<FacebookService> Instance();  // null before Initialize

  static bool IsFacebookSignedIn();
  static void Logout();
  void Login(AccountSystem::ProfileHandler onComplete);
  // A player who is logged in with a fresh token is not asked.
  void LoadFacebookCredentials(bool shouldLoginIfNotLogged, AccountSystem::ProfileHandler onComplete);
  void OnHide(bool isGameShown);  // pauses the game's time while Facebook's dialogs cover the game

 private:
  void HandleCreation() override;
  Engine::Routine LogoutLater(AccountSystem::ProfileHandler onComplete);
  void LoadProfile(const Engine::Any& accessToken, AccountSystem::ProfileHandler onComplete);

  DESCRIBED(FacebookService)
};

}  // namespace Quib
