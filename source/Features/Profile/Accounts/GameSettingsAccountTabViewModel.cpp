#include "source/Features/Profile/Accounts/GameSettingsAccountTabViewModel.h"

namespace Quib {

DESCRIBE(GameSettingsAccountTabViewModel, ViewModel, IsBindUbindActionsEnabledBinding);

void GameSettingsAccountTabViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  for (BaseAccountTabCellViewModel* cell : Owner().FindAllBelow<BaseAccountTabCellViewModel>(true)) {
    cell->CheckAvailability();
    cell->AccountEnableBindingChanged =
        Engine::Bind(this, [this](bool isEnabled) { IsBindUbindActionsEnabledBinding = isEnabled; });
    cell->AccountBoundStateChanged = Engine::Bind<&GameSettingsAccountTabViewModel::UpdateAccountBoundState>(this);
    _cells.emplace_back(cell);
  }
}

void GameSettingsAccountTabViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  UpdateAccountBoundState();
}

void GameSettingsAccountTabViewModel::UpdateAccountBoundState() {
  IsBindUbindActionsEnabledBinding = false;
  auto& account = AccountSystem::Instance();
  account.GetSocialConnections(account.Owner(),
                               _connections.MakeCallback([this](const AccountSystem::SocialConnections& connections) {
                                 ProcessSocialConnectionsResult(connections);
                               }));
}

// The buttons are enabled again once the last cell has released `busy`.
void GameSettingsAccountTabViewModel::ProcessSocialConnectionsResult(const AccountSystem::SocialConnections& idMap) {
  const SharedGuard busy = std::make_shared<Engine::Finally>(Engine::Bind(this, [this, refresh = ++_refreshes] {
    if (refresh == _refreshes) IsBindUbindActionsEnabledBinding = true;
  }));
  for (const auto& cell : _cells) {
    if (idMap.contains(cell->SocialProviderType())) {
      cell->UpdateAccountBoundState(busy);
    } else {
      cell->SetAccountNotBoundState();
    }
  }
}

}  // namespace Quib
