#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

void ShowPlayerProfile(const std::string& playerId) {
  if (playerId.empty()) return;
  Morvent::UIManager::Instance().ChangeState(
      ProfileStates::PLAYER_PROFILE,
      std::pair(playerId, UIManagerUtils::CreateChangeToCurrentStateAction(UILayerConstants::LAYER_ONE)));
}

}  // namespace Quib
