#include "source/Game/Catalogue/Models/RewardDrop.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"

namespace Quib {

std::shared_ptr<GIModel> RewardDrop::GetGameItem() const {
  if (!_gameItem && !ItemId.empty()) {
    _gameItem = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetModelById(ItemId);
  }
  return _gameItem;
}

}  // namespace Quib
