#include "source/Features/Profile/Accounts/AccountConflict.h"

#include "engine/core/Log.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

DESCRIBE(ExternalAccountIconViewModel, ViewModel, IsFacebook, IsGameCenter, IsGooglePlay, IsAppleAccount);
DESCRIBE(ExternalAccountPopupViewModel, ViewModel, ShowNoProfilePictureBinding, ProfilePictureBinding,
         ProfileNameBinding, _externalAccountIcon);
DESCRIBE(AccountConflictCellViewModel, ViewModel, DescriptionBinding, SavingAccountNameBinding,
         LoosingAccountNameBinding, SavingAccountLevelBinding, LoosingAccountLevelBinding);
DESCRIBE(AccountConflictResolutionViewModel, ExternalAccountPopupViewModel, LoadRemoteAccount, CurrentPlayerNameBinding,
         CurrentPlayerLevelBinding, OnToggleLoadRebindAction, OnCancelButtonAction, OnConfirmButtonAction, _loadCell,
         _rebindCell);
DESCRIBE(AccountConflictDoubleCheckViewModel, ExternalAccountPopupViewModel, DescriptionTextBinding, PlayerNameBinding,
         CurrentPlayerNameBinding, PlayerLevelBinding, CurrentPlayerLevelBinding, OnCancelButtonAction,
         OnConfirmButtonAction);
DESCRIBE(RemoveSocialConnectionViewModel, ExternalAccountPopupViewModel, TitleBinding, DescriptionBinding,
         ReminderBinding, OnCancelButtonAction, OnConfirmButtonAction);

using Morvent::UIManager;

static std::string NameOf(const PlayerInfo& player) { return PlayerText::Show(EPlayerText::PlayerName, player.Name); }

// ---- The provider

std::string AccountConflictHelper::LocalizeSocialConnection(ESocialConnection connection) {
  switch (connection) {
    case ESocialConnection::GOOGLE_PLAY:
      return Localized("settings_screen_google_play");
    case ESocialConnection::GAME_CENTER:
      return Localized("settings_screen_game_center");
    case ESocialConnection::FACEBOOK:
      return Localized("settings_screen_facebook");
    case ESocialConnection::APPLE_ACCOUNT:
      return Localized("settings_screen_apple_id");
    case ESocialConnection::KESTRIX_ID:
      return Localized("settings_screen_kestrix_id");
    case ESocialConnection::NONE:
      break;
  }
  Engine::Log::Error("If you are seeing this log you should check this code and update the switch");
  return Engine::EnumName(connection);
}

void ExternalAccountIconViewModel::Configure(ESocialConnection connection) {
  IsFacebook = connection == ESocialConnection::FACEBOOK;
  IsGameCenter = connection == ESocialConnection::GAME_CENTER;
  IsGooglePlay = connection == ESocialConnection::GOOGLE_PLAY;
  IsAppleAccount = connection == ESocialConnection::APPLE_ACCOUNT;
}

void ExternalAccountPopupViewModel::ShowProfile(const ExternalProfileInfo& profile) {
  ShowNoProfilePictureBinding = !profile.Picture;
  ProfilePictureBinding = profile.Picture;
  ProfileNameBinding = profile.Name;
  if (_externalAccountIcon) _externalAccountIcon->Configure(profile.ConnectionType);
}
void ExternalAccountPopupViewModel::Close() { ClosePopup(*this); }

// ---- Which player keeps the account

void AccountConflictCellViewModel::Configure(bool isLoad, ESocialConnection connection, const PlayerInfo& saving,
                                             const PlayerInfo& loosing) {
  SavingAccountNameBinding = saving.Name;
  SavingAccountLevelBinding = saving.Level;
  LoosingAccountNameBinding = loosing.Name;
  LoosingAccountLevelBinding = loosing.Level;
  DescriptionBinding =
      isLoad ? Localized("game_progress_found_popup_load_progress_description", NameOf(saving), NameOf(loosing))
             : Localized("game_progress_found_popup_forget_progress_social_desc", NameOf(loosing), NameOf(saving),
                         AccountConflictHelper::LocalizeSocialConnection(connection));
}

void AccountConflictResolutionViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* conflict = data.As<AccountConflictResolutionMessageData>();
  if (!conflict) return;
  _data = *conflict;
  LoadRemoteAccount = true;
  const ESocialConnection connection = _data.ProfileInfo.ConnectionType;
  _loadCell->Configure(true, connection, _data.RemoteAccountInfo, _data.LocalAccountInfo);
  _rebindCell->Configure(false, connection, _data.LocalAccountInfo, _data.RemoteAccountInfo);
  CurrentPlayerNameBinding = _data.LocalAccountInfo.Name;
  CurrentPlayerLevelBinding = _data.LocalAccountInfo.Level;
  ShowProfile(_data.ProfileInfo);
}

void AccountConflictResolutionViewModel::OnCancelButtonAction() {
  Close();
  _data.OnCancelAction();
}

void AccountConflictResolutionViewModel::OnConfirmButtonAction() {
  UIManager::Instance().ChangeState(
      ProfileStates::CONFLICT_DOUBLE_CHECK_POPUP,
      AccountConflictDoubleCheckMessageData{
          .ProfileInfo = _data.ProfileInfo,
          .LoadingRemoteProgress = LoadRemoteAccount,
          .Player = LoadRemoteAccount ? _data.RemoteAccountInfo : _data.LocalAccountInfo,
          .CurrentPlayer = _data.LocalAccountInfo,
          .OnCancelAction = Engine::Bind<&AccountConflictResolutionViewModel::OnCancelButtonAction>(this),
          .OnConfirmAction = Engine::Bind<&AccountConflictResolutionViewModel::OnDoubleCheckConfirmAction>(this)});
}

void AccountConflictResolutionViewModel::OnDoubleCheckConfirmAction() {
  if (!LoadRemoteAccount) return _data.OnRebindAccountAction();
  _data.OnLoadRemoteAccountAction(_data.RemoteAccountData, _data.RemoteAccountInfo);
}

// ---- The confirmation

void AccountConflictDoubleCheckViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* check = data.As<AccountConflictDoubleCheckMessageData>();
  if (!check) return;
  _data = *check;
  const std::string provider = AccountConflictHelper::LocalizeSocialConnection(_data.ProfileInfo.ConnectionType);
  DescriptionTextBinding = _data.LoadingRemoteProgress
                               ? Localized("just_to_double_check_popup_description_1", NameOf(_data.Player),
                                           NameOf(_data.CurrentPlayer), provider)
                               : Localized("just_to_double_check_popup_description_2", NameOf(_data.Player), provider);
  PlayerNameBinding = _data.Player.Name;
  PlayerLevelBinding = _data.Player.Level;
  CurrentPlayerNameBinding = _data.CurrentPlayer.Name;
  CurrentPlayerLevelBinding = _data.CurrentPlayer.Level;
  ShowProfile(_data.ProfileInfo);
}

void AccountConflictDoubleCheckViewModel::OnCancelButtonAction() {
  Close();
  _data.OnCancelAction();
}
void AccountConflictDoubleCheckViewModel::OnConfirmButtonAction() {
  Close();
  _data.OnConfirmAction();
}

// ---- Disconnecting an account

void RemoveSocialConnectionViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* popupData = data.As<RemoveSocialConnectionMessageData>();
  if (!popupData) return;
  _data = *popupData;
  const std::string provider = AccountConflictHelper::LocalizeSocialConnection(_data.ProfileInfo.ConnectionType);
  TitleBinding = Localized("remove_social_connection_popup_title", provider);
  DescriptionBinding = Localized("remove_social_connection_popup_description", provider);
  ReminderBinding = Localized("remove_social_connection_popup_reminder", provider);
  ShowProfile(_data.ProfileInfo);
}

void RemoveSocialConnectionViewModel::OnCancelButtonAction() {
  Close();
  _data.OnCancelAction();
}
void RemoveSocialConnectionViewModel::OnConfirmButtonAction() {
  Close();
  _data.OnConfirmAction(_data.ProfileInfo);
}

}  // namespace Quib
