#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Profile/Accounts/AccountTabCells.h"

namespace Quib {

// The player's accounts with providers: each has a cell below this object.
class GameSettingsAccountTabViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsBindUbindActionsEnabledBinding;

  void HandleCreation() override;
  void HandleEnable() override;

 private:
  void UpdateAccountBoundState();
  void ProcessSocialConnectionsResult(const AccountSystem::SocialConnections& idMap);

  std::vector<Engine::Ref<BaseAccountTabCellViewModel>> _cells;
  LatestResponse _connections;
  int32_t _refreshes = 0;
  DESCRIBED(GameSettingsAccountTabViewModel)
};

}  // namespace Quib
