#include "source/Features/Profile/Settings/GameSettingsViewModel.h"

#include "engine/device/Device.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(GameSettingsViewModel, ViewModel, PlayerIdBinding, ClientVersionBinding, PlayerIdCopiedBinding,
         GameSettingsTabActiveBinding, AccountTabActiveBinding, IsExitButtonActiveBinding, ActivateGameSettingsTab,
         ActivateAccountTab, OnCloseButtonPressed, HandleCopyPlayerIdButtonPressed, OnExitGameButtonPressed,
         OnDeleteAccountButtonClick);

using Morvent::UIManager;

void GameSettingsViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* tab = data.As<std::string>();
  _opensAccounts = tab && *tab == "accounts";
}

void GameSettingsViewModel::OnShow() {
  ViewModel::OnShow();
  PlayerIdBinding = AccountSystem::Instance().OwnId();
  ClientVersionBinding =
      StringUtils::TryFormat(CLIENT_VERSION_FORMAT, Localized("client"),
                             QuibServiceConfiguration::Instance().EnvironmentName, MobileFacade::GetClientVersion());
  OpenTab();
}

void GameSettingsViewModel::OpenTab() { ShowTab(std::exchange(_opensAccounts, false)); }
void GameSettingsViewModel::ShowTab(bool isAccounts) {
  GameSettingsTabActiveBinding = !isAccounts;
  AccountTabActiveBinding = isAccounts;
}

void GameSettingsViewModel::OnCloseButtonPressed() { ClosePopup(*this); }
void GameSettingsViewModel::HandleCopyPlayerIdButtonPressed() {
  Engine::CopyToClipboard(PlayerIdBinding);
  CallLater(1, [isCopied = GuardFlag(PlayerIdCopiedBinding)] {});
}
void GameSettingsViewModel::OnExitGameButtonPressed() {
  UIManager::Instance().ChangeState(UIStateConstants::QUIT_GAME);
}
void GameSettingsViewModel::OnDeleteAccountButtonClick() {
  UIManager::Instance().ChangeState(ProfileStates::DELETE_ACCOUNT_POPUP);
}

}  // namespace Quib
