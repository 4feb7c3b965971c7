#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

void InventoryFacade::PlayNewCharacterUnlockedAnimation(const std::string& characterId) {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::PRIZE_CHARACTER);
  if (auto screen = Glidan::ServiceFactory::Instance().Resolve<PrizeCharUnlockOrchestrator>(true)) {
    screen->Initialize(characterId, UIStateConstants::COLLECTION_STATS);
  }
}

}  // namespace Quib
