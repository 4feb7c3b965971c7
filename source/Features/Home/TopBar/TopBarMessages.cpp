#include "source/Features/Home/TopBar/TopBarMessages.h"

#include "engine/core/Error.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

UIRewardType HUDInfoMessage::GIModelToUIRewardType(const GIModel& gameItem) {
  switch (gameItem.Type()) {
    case GameItemType::Material:
      return UIRewardType::Material;
    case GameItemType::Token:
    case GameItemType::Currency:
      Engine::NotBuilt("HUDInfoMessage::GIModelToUIRewardType of tokens and currencies");
    case GameItemType::Experience:
    case GameItemType::AccountExperience:
      return UIRewardType::XP;
    default:
      return UIRewardType::Unknown;
  }
}

}  // namespace Quib
