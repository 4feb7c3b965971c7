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

// Base of the popups about an account with a provider. Call Close before a callback, because the callback may open the
// next popup.
class ExternalAccountPopupViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowNoProfilePictureBinding;
  PropertyBinding<Engine::Ref<Engine::Texture>> ProfilePictureBinding;
  PropertyBinding<std::string> ProfileNameBinding;

 protected:
  void ShowProfile(const ExternalProfileInfo& profile);
  void Close();

  Engine::Ref<ExternalAccountIconViewModel> _externalAccountIcon;
  DESCRIBED(ExternalAccountPopupViewModel)
};

// ---- The account with the provider belongs to another player of the game

struct AccountConflictResolutionMessageData {
  ExternalProfileInfo ProfileInfo;
  LoginData RemoteAccountData;  // of the player to whom the account belongs
  PlayerInfo RemoteAccountInfo;
  LoginData LocalAccountData;
  PlayerInfo LocalAccountInfo;
  Engine::Callback<void()> OnCancelAction, OnRebindAccountAction;
  Engine::Callback<void(const LoginData&, const PlayerInfo&)> OnLoadRemoteAccountAction;
};

// One of the two choices: the player who continues on this device, and the other one.
class AccountConflictCellViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> DescriptionBinding, SavingAccountNameBinding, LoosingAccountNameBinding;
  PropertyBinding<int32_t> SavingAccountLevelBinding, LoosingAccountLevelBinding;

  void Configure(bool isLoad, ESocialConnection connection, const PlayerInfo& saving, const PlayerInfo& loosing);
  DESCRIBED(AccountConflictCellViewModel)
};

// The device continues as the other player, or this player takes over the account.
class AccountConflictResolutionViewModel : public ExternalAccountPopupViewModel {
 public:
  PropertyBinding<bool> LoadRemoteAccount;  // the current choice; true: the device continues as the other player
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
  // Player: the one with whom the device continues; CurrentPlayer: the one who plays now.
  PlayerInfo Player, CurrentPlayer;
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

// ---- The player disconnects an account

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
