#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Account/AccountSystem.h"

namespace Quib {

// Shows whether the game is connected to the player's account with one provider, with the buttons to connect and
// disconnect it.
class BaseAccountTabCellViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsAvailableBinding, IsAccountBoundBinding, AccountLinkedAnimationBinding;
  PropertyBinding<Engine::Ref<Engine::Texture>> ProfilePictureBinding;
  PropertyBinding<std::string> ProfileNameBinding;

  // Set by the tab: while one cell is busy, no button can be tapped.
  Engine::Callback<void(bool isEnabled)> AccountEnableBindingChanged;
  Engine::Callback<void()> AccountBoundStateChanged;

  virtual ESocialConnection SocialProviderType() const = 0;
  virtual void CheckAvailability() = 0;
  // Called when the server says that the account is connected. The buttons are disabled as long as `busy` exists.
  virtual void UpdateAccountBoundState(SharedGuard busy) = 0;
  virtual void SetAccountNotBoundState() { IsAccountBoundBinding = false; }

  void HandleBindButtonPressed();
  void HandleUnbindButtonPressed();

 protected:
  virtual void BindAccount(bool force) = 0;  // force: the account is taken from the other player who has it
  virtual void UnbindAccount() = 0;
  virtual void OnConfirmUnbindPressed(const ExternalProfileInfo& profile) = 0;

  void UpdateUserExternalAccountProfile(const ExternalProfileInfo& profile);
  void DisplayUnbindConfirmationPopup(const ExternalProfileInfo& profile);
  AccountSystem::BindHandler BindResponse();
  AccountSystem::Done UnbindResponse();
  void EnableButtons() { AccountEnableBindingChanged(true); }
  void ShowFailure() const;

 private:
  void ShowConflict(const ExternalProfileInfo& profile, const LoginData& otherLogin, const PlayerInfo& otherPlayer);
  DESCRIBED(BaseAccountTabCellViewModel)
};

// An account with the device's platform, to which the device may be signed in already.
class PlatformAccountTabCellViewModel : public BaseAccountTabCellViewModel {
 public:
  void UpdateAccountBoundState(SharedGuard busy) override;

 protected:
  virtual void BindAccountInternal(bool force) = 0;
  virtual const char* SignInScreen() const = 0;  // the UI state that opens if BindAccount can't sign the player in
  virtual void HandleSignIn() {}                 // the player is signed in, or it has failed
  void BindAccount(bool force) override;
  void UnbindAccount() override;

 private:
  static void SignIn(const Engine::Callback<void(bool isSignedIn)>& callback);
  DESCRIBED(PlatformAccountTabCellViewModel)
};

class GooglePlayAccountTabCellViewModel : public PlatformAccountTabCellViewModel {
 public:
  PropertyBinding<bool> IsAchievementsButtonEnabled;

  ESocialConnection SocialProviderType() const override { return ESocialConnection::GOOGLE_PLAY; }
  void CheckAvailability() override;
  void SetAccountNotBoundState() override;
  void HandleAchievementsButtonPressed();

 protected:
  void BindAccountInternal(bool force) override;
  void OnConfirmUnbindPressed(const ExternalProfileInfo& profile) override;
  const char* SignInScreen() const override;
  void HandleSignIn() override { UpdateAchievementsButton(); }

 private:
  void UpdateAchievementsButton();
  DESCRIBED(GooglePlayAccountTabCellViewModel)
};

class GameCenterAccountTabCellViewModel : public PlatformAccountTabCellViewModel {
 public:
  ESocialConnection SocialProviderType() const override { return ESocialConnection::GAME_CENTER; }
  void CheckAvailability() override { IsAvailableBinding = false; }

 protected:
  void BindAccountInternal(bool force) override;
  void OnConfirmUnbindPressed(const ExternalProfileInfo& profile) override;
  const char* SignInScreen() const override;
  DESCRIBED(GameCenterAccountTabCellViewModel)
};

// An account that needs a login of its own.
class LoginAccountTabCellViewModel : public BaseAccountTabCellViewModel {
 public:
  void CheckAvailability() override { IsAvailableBinding = true; }
  void UpdateAccountBoundState(SharedGuard busy) override;

 protected:
  virtual bool IsSignedIn() const = 0;
  virtual void GetCredentials(bool canShowLogin, AccountSystem::ProfileHandler onComplete) = 0;
  void UnbindAccount() override;
  DESCRIBED(LoginAccountTabCellViewModel)
};

class FacebookAccountTabCellViewModel : public LoginAccountTabCellViewModel {
 public:
  ESocialConnection SocialProviderType() const override { return ESocialConnection::FACEBOOK; }

 protected:
  void BindAccount(bool force) override;
  void OnConfirmUnbindPressed(const ExternalProfileInfo& profile) override;
  bool IsSignedIn() const override;
  void GetCredentials(bool canShowLogin, AccountSystem::ProfileHandler onComplete) override;
  DESCRIBED(FacebookAccountTabCellViewModel)
};

class KestrixIdAccountTabCellViewModel : public LoginAccountTabCellViewModel {
 public:
  ESocialConnection SocialProviderType() const override { return ESocialConnection::KESTRIX_ID; }

 protected:
  void BindAccount(bool force) override;
  void OnConfirmUnbindPressed(const ExternalProfileInfo& profile) override;
  bool IsSignedIn() const override;
  void GetCredentials(bool canShowLogin, AccountSystem::ProfileHandler onComplete) override;
  DESCRIBED(KestrixIdAccountTabCellViewModel)
};

// Only available on devices of its own platform, so never here.
class AppleSignInAccountTabCellViewModel : public BaseAccountTabCellViewModel {
 public:
  ESocialConnection SocialProviderType() const override { return ESocialConnection::APPLE_ACCOUNT; }
  void CheckAvailability() override { IsAvailableBinding = false; }
  void UpdateAccountBoundState(SharedGuard) override {}

 protected:
  void BindAccount(bool) override {}
  void UnbindAccount() override {}
  void OnConfirmUnbindPressed(const ExternalProfileInfo&) override {}
  DESCRIBED(AppleSignInAccountTabCellViewModel)
};

}  // namespace Quib
