#pragma once

#include "source/Common/Storage/LoginData.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Account/ExternalProfileInfo.h"

namespace Quib {

struct AccountConflictHelper {
  static std::string LocalizeSocialConnection(ESocialConnection connection);  // the provider's name
};

class ExternalAccountIconViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsFacebook, IsGameCenter, IsGooglePlay, IsAppleAccount;

  void Configure(ESocialConnection connection);
  DESCRIBED(ExternalAccountIconViewModel)
};

// Base of what asks about an account elsewhere. Each answer closes the popup first: it may bring the next one.
class ExternalAccountPopupViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowNoProfilePictureBinding;
  PropertyBinding<Engine::Ref<Engine::Texture>> ProfilePictureBinding;
  PropertyBinding<std::string> ProfileNameBinding;

 protected:
  void ShowProfile(const ExternalProfileInfo& profile);
  static void Close();

  Engine::Ref<ExternalAccountIconViewModel> _externalAccountIcon;
  DESCRIBED(ExternalAccountPopupViewModel)
};

// ---- The account elsewhere belongs to another game

struct AccountConflictResolutionMessageData {
  ExternalProfileInfo ProfileInfo;
  LoginData RemoteAccountData;  // of the game to which it belongs
  PlayerInfo RemoteAccountInfo;
  LoginData LocalAccountData;
  PlayerInfo LocalAccountInfo;
  Engine::Callback<void()> OnCancelAction, OnRebindAccountAction;
  Engine::Callback<void(const LoginData&, const PlayerInfo&)> OnLoadRemoteAccountAction;
};

// One of the two ways out: who goes on, and who loses the account.
class AccountConflictCellViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> DescriptionBinding, SavingAccountNameBinding, LoosingAccountNameBinding;
  PropertyBinding<int32_t> SavingAccountLevelBinding, LoosingAccountLevelBinding;

  void Configure(bool isLoad, ESocialConnection connection, const PlayerInfo& saving, const PlayerInfo& loosing);
  DESCRIBED(AccountConflictCellViewModel)
};

// The player goes on as the other one, or takes the account from him.
class AccountConflictResolutionViewModel : public ExternalAccountPopupViewModel {
 public:
  PropertyBinding<bool> LoadRemoteAccount;  // his present choice
  PropertyBinding<std::string> CurrentPlayerNameBinding;
  PropertyBinding<int32_t> CurrentPlayerLevelBinding;

  void SetData(const Engine::Any& data) override;
  void OnToggleLoadRebindAction() { LoadRemoteAccount = !LoadRemoteAccount; }
  void OnCancelButtonAction();
  void OnConfirmButtonAction();

 private:
  void OnDoubleCheckConfirmAction();

  Engine::Ref<AccountConflictCellViewModel> _loadCell, _rebindCell;
  AccountConflictResolutionMessageData _data;
  DESCRIBED(AccountConflictResolutionViewModel)
};

struct AccountConflictDoubleCheckMessageData {
  ExternalProfileInfo ProfileInfo;
  bool LoadingRemoteProgress = false;
  PlayerInfo Player, CurrentPlayer;  // who goes on, and who plays now
  Engine::Callback<void()> OnCancelAction, OnConfirmAction;
};
class AccountConflictDoubleCheckViewModel : public ExternalAccountPopupViewModel {
 public:
  PropertyBinding<std::string> DescriptionTextBinding, PlayerNameBinding, CurrentPlayerNameBinding;
  PropertyBinding<int32_t> PlayerLevelBinding, CurrentPlayerLevelBinding;

  void SetData(const Engine::Any& data) override;
  void OnCancelButtonAction();
  void OnConfirmButtonAction();

 private:
  AccountConflictDoubleCheckMessageData _data;
  DESCRIBED(AccountConflictDoubleCheckViewModel)
};

// ---- The player lets an account go

struct RemoveSocialConnectionMessageData {
  ExternalProfileInfo ProfileInfo;
  Engine::Callback<void()> OnCancelAction;
  Engine::Callback<void(const ExternalProfileInfo&)> OnConfirmAction;
};
class RemoveSocialConnectionViewModel : public ExternalAccountPopupViewModel {
 public:
  PropertyBinding<std::string> TitleBinding, DescriptionBinding, ReminderBinding;

  void SetData(const Engine::Any& data) override;
  void OnCancelButtonAction();
  void OnConfirmButtonAction();

 private:
  RemoveSocialConnectionMessageData _data;
  DESCRIBED(RemoveSocialConnectionViewModel)
};

}  // namespace Quib
